#pragma once

namespace engine {

/// Says how many rounds are due. All are of one length, and each second has as many of them, however long its
/// pictures take: what has passed of the next one counts when that is due. Times are in ms.
class Pace {
public:
    explicit Pace(double now) : due_(now) {}

    /// Before each picture. A display that is as fast as the rounds gives their pace itself: one for each
    /// picture that it waited for, though its clock and ours disagree a little.
    void setRound(double length, bool displayWaited);
    double early(double now);                 // how long the next one is to wait
    int take(double now);                     // those that are due; one at least
    void forgive(double now) { due_ = now; }  // whatever is overdue

private:
    double leeway() const { return displayWaited_ ? length_ / 2 : 0; }

    double due_;  // the next one
    double length_ = 0;
    bool displayWaited_ = false;
    int waitedAlone_ = 0;  // though the display should have
};

}  // namespace engine
