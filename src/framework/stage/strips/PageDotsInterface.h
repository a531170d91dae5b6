#pragma once

namespace game {

/// Shows which page of a cards grid is in view.
class PageDotsInterface {
public:
    virtual ~PageDotsInterface() = default;

    virtual void AddImage(unsigned pageIndex) = 0;  // from 0; on top of the stage
    virtual void Dispose() = 0;                     // shown again by the next AddImage
};

}  // namespace game
