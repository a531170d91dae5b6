#include "engine/services/Desktop.h"

#include <cstdio>

namespace engine {

namespace {

class DesktopAnalytics : public Analytics {
    void event(const std::string&, const Parameters&) override {}
    void crashLog(const std::string& line) override { std::fprintf(stderr, "%s\n", line.c_str()); }
};

class NoAds : public AdNetwork {
    bool supported() const override { return false; }
    void start(const std::string&) override {}
    void load(Kind, const std::string&, double) override {}
    bool loaded(Kind) const override { return false; }
    bool show(Kind, bool) override { return false; }
    void hide(Kind) override {}
    void release(Kind) override {}
    double height(Kind) const override { return 0; }
};

class NoReview : public ReviewPrompt {
    bool supported() const override { return false; }
    void show(const Question&) override {}
};

}  // namespace

std::unique_ptr<Analytics> desktopAnalytics() { return std::make_unique<DesktopAnalytics>(); }
std::unique_ptr<AdNetwork> desktopAds() { return std::make_unique<NoAds>(); }
std::unique_ptr<ReviewPrompt> desktopReview() { return std::make_unique<NoReview>(); }

}  // namespace engine
