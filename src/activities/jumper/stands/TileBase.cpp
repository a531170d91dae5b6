#include "activities/jumper/stands/TileBase.h"

namespace game::jumper {

TileBase::TileBase(JumperGameInfo& info, TileType type, const std::string& picture)
    : JumpHeight(info.constants.DEFAULT_JUMP_HEIGHT),
      info_(info),
      tileImage_(info.MakeImage(picture.empty() ? info.GetThemeTilePrefix() + "4" : picture)),
      type_(type) {
    addChild(tileImage_);
    if (IsFlying() || type == TileType::SLEEPY_LEVEL) tileImage_->setVisible(false);
}

void TileBase::reset() {
    ++use_;
    Collided = false;
    collidedJumper_.reset();
    if (decoration_) decoration_->setVisible(true);
}

// Landing

CollisionResult TileBase::WillCollide(Jumper& jumper) {
    return jumper.WillCollide(*this) ? CollisionResult::NORMAL : CollisionResult::NO_COLLISION;
}

void TileBase::OnCollision(CollisionResult, Jumper& jumper) {
    collidedJumper_ = jumper.weak_from_this();
    Collided = true;
}

double TileBase::GetJumpHeight(CollisionResult result) const {
    const bool throwsHigh = type_ == TileType::SPRING || type_ == TileType::ROCKET;
    return throwsHigh && result == CollisionResult::SPECIAL ? JumpHeight
                                                            : info_.constants.DEFAULT_JUMP_HEIGHT;
}

bool TileBase::IsSafe() const {
    if (type_ == TileType::SLEEPY_CRACKED) return !Collided;
    return !IsFlying() && type_ != TileType::SPIKE && type_ != TileType::CRACKED;
}

// Sliding

void TileBase::MoveHorizontally() {
    frame.listen(sliding_.anew(), [this] { Slide(); });
}

void TileBase::Slide() {
    const Constants& c = info_.constants;
    if (x() >= c.W - tileImage_->width() - c.INITIAL_X) movingDir_ = Side::left;
    const double step = (movingDir_ == Side::right ? 1 : -1) * c.HORIZONTAL_SPEED / 2;
    setX(x() + step);
    if (const DisplayPtr jumper = collidedJumper_.lock()) jumper->setX(jumper->x() + step);
    if (x() < c.INITIAL_X) movingDir_ = Side::right;
}

// Decorations

void TileBase::Decorate(const ImagePtr& decoration, double gap) {
    decoration_ = decoration;
    decoration->setPlace((tileImage_->width() - decoration->width()) / 2, -decoration->height() - gap);
    addChild(decoration);
}

void TileBase::DecorateHalfWide(const std::string& picture) {
    const ImagePtr image = info_.MakeImage(picture);
    FitWidth(*image, info_.constants.TILE_WIDTH / 2);
    Decorate(image);
}

Rect TileBase::DecorationArea() const {
    return {x() + decoration_->x(), y() + decoration_->y(), decoration_->width(), decoration_->height()};
}

bool TileBase::IsAcrossDecoration(const Jumper& jumper) const {
    const Rect area = DecorationArea();
    return jumper.x() < area.right() && area.x < jumper.x() + jumper.width();
}

void TileBase::SendAboutItself(const char* event) {
    const Value data = Value::map();
    data.set("tile", shared_from_this());
    send(event, data);
}

}  // namespace game::jumper
