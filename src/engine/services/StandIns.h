#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/services/Services.h"

namespace engine {

class Loop;

/// What outside services were told, a line each.
class Journal {
public:
    void write(std::string line);
    std::vector<std::string> take();  // since the last call

private:
    std::vector<std::string> lines_;
};

/// Plays an ad network on a desktop: a full-screen ad takes the app from the front until it is closed.
/// Takes orders from tests.
class AdStandIn : public AdNetwork {
public:
    AdStandIn(Loop& loop, Journal& journal);
    ~AdStandIn() override;

    void orderLoaded(bool available);  // "ads loaded", "ads none"
    void orderReward();                // the video on the screen has been seen to its end
    void orderClose();
    bool onScreen() const;

    bool supported() const override;
    void start(const std::string& appId) override;
    void load(Kind kind, const std::string& unitId) override;
    bool loaded(Kind kind) const override;
    bool show(Kind kind) override;
    void hide(Kind kind) override;
    void release(Kind kind) override;
    double height(Kind kind) const override;

private:
    struct State;
    std::unique_ptr<State> state_;
};

std::unique_ptr<Analytics> analyticsStandIn(Journal& journal);
std::unique_ptr<ReviewPrompt> reviewStandIn(Journal& journal);

/// Writes to the journal; links can be refused, apps be installed, by order.
class OutsideStandIn : public Outside {
public:
    explicit OutsideStandIn(Journal& journal) : journal_(journal) {}
    bool refuseLinks = false;
    std::vector<std::string> installedApps;

    bool open(const std::string& address) override;
    bool canShare() const override { return true; }
    bool share(const std::string& text, BitmapPtr picture, const std::string& package) override;
    bool installed(const std::string& package, const std::string& scheme) const override;
    void savePicture(BitmapPtr picture, const std::string& name) override;
    std::string clipboard() const override { return clipboard_; }
    void setClipboard(const std::string& text) override { clipboard_ = text; }

private:
    Journal& journal_;
    std::string clipboard_;
};

}  // namespace engine
