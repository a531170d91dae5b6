#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/services/Services.h"

namespace engine {

class Stage;

/// What outside services were told, a line each.
class Journal {
public:
    void write(std::string line) { lines_.push_back(std::move(line)); }
    std::vector<std::string> take() { return std::exchange(lines_, {}); }  // since the last call

private:
    std::vector<std::string> lines_;
};

std::unique_ptr<Analytics> analyticsStandIn(Journal& journal);
std::unique_ptr<ReviewPrompt> reviewStandIn(Journal& journal, Stage& stage);

/// Writes to the journal and shows a person what would happen; links can be refused, apps be installed,
/// by order.
class OutsideStandIn : public Outside {
public:
    OutsideStandIn(Journal& journal, Stage& stage) : journal_(journal), stage_(stage) {}
    bool refuseLinks = false;
    std::vector<std::string> installedApps;  // by package or scheme

    bool open(const std::string& address) override;
    bool canShare() const override { return true; }
    bool share(const std::string& text, BitmapPtr picture = nullptr,
               const std::string& package = "") override;
    bool installed(const std::string& package, const std::string& scheme = "") const override;
    std::string clipboard() const override { return clipboard_; }
    void setClipboard(const std::string& text) override { clipboard_ = text; }

private:
    Journal& journal_;
    Stage& stage_;
    std::string clipboard_;
};

}  // namespace engine
