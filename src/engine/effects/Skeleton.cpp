#include "engine/effects/Skeleton.h"

#include <cmath>
#include <numbers>

namespace engine {

namespace {

constexpr double tolerance = 1e-6;  // seconds

/// The same directions, each as long as 1.
Matrix withoutSize(Matrix matrix) {
    if (const double across = std::hypot(matrix.a, matrix.b)) matrix.a /= across, matrix.b /= across;
    if (const double down = std::hypot(matrix.c, matrix.d)) matrix.c /= down, matrix.d /= down;
    return matrix;
}

void put(DisplayObject& object, const Matrix& matrix) {
    const double right = std::atan2(matrix.b, matrix.a), down = std::atan2(-matrix.c, matrix.d);
    object.setPlace(matrix.tx, matrix.ty);
    object.setRotation(right);
    object.setSkewX(down - right);
    object.setScale(std::hypot(matrix.a, matrix.b), std::hypot(matrix.c, matrix.d));
}

}  // namespace

void Skeleton::fill(SkeletonDataPtr data, AtlasPtr pictures) {
    for (const Slot& slot : slots_) slot.place->removeFromParent();
    data_ = std::move(data);
    pictures_ = std::move(pictures);
    bones_.assign(data_->bones.size(), {});
    slots_ = std::vector<Slot>(data_->slots.size());
    for (std::size_t i = 0; i < slots_.size(); ++i) {
        const Slot& slot = slots_[i];
        slot.place->name = data_->slots[i].name;
        slot.picture->setAlpha(data_->slots[i].alpha);
        slot.place->addChild(slot.picture);
        addChild(slot.place);
    }
    if (now_) measure();
    pose();
}

std::shared_ptr<const Skeleton::Playing> Skeleton::play(std::string_view movement, int times, double speed) {
    stop();
    now_ = std::make_shared<Playing>(Playing{std::string(movement)});
    times_ = times;
    speed_ = speed;
    time_ = at_ = 0;
    measure();
    pose();
    frame.listen(moving_, [this](double seconds) { advance(seconds); });
    return now_;
}

void Skeleton::measure() {
    if (!data_) return;
    if (now_->movement.empty()) now_->movement = data_->usual;
    const auto* movement = data_->movement(now_->movement);
    now_->totalTime = movement ? movement->seconds / speed_ : 0;
    if (!movement) times_ = 1;
}

void Skeleton::stop() {
    moving_.end();
    if (now_) now_->isPlaying = false;
}

void Skeleton::dispose() {
    stop();
    Container::dispose();
}

void Skeleton::advance(double seconds) {
    const double pass = now_->totalTime;
    time_ += seconds;
    const bool over = times_ > 0 && time_ >= pass * times_ - tolerance;
    if (over) stop();
    at_ = over ? pass * speed_ : pass > 0 ? std::fmod(time_, pass) * speed_ : 0;
    pose();
    if (over) completed.tell(*this);
}

void Skeleton::pose() {
    if (!data_) return;
    static const SkeletonData::Movement none;
    const auto* movement = now_ ? data_->movement(now_->movement) : nullptr;
    poseBones(movement ? *movement : none);
    poseSlots(movement ? *movement : none);
}

void Skeleton::poseBones(const SkeletonData::Movement& movement) {
    for (Bone& bone : bones_) bone.moved = {};
    for (const auto& way : movement.bones) bones_[way.bone].moved.*way.part = way.curve.at(at_);
    for (std::size_t i = 0; i < bones_.size(); ++i) {
        const SkeletonData::Bone& given = data_->bones[i];
        Bone& bone = bones_[i];
        Pose pose = given.rest.moved(bone.moved).moved(bone.offset);
        Matrix on = given.parent < 0 ? Matrix{} : bones_[given.parent].matrix;
        const Point joint = on * Point{pose.x, pose.y};
        if (given.ownSize) on = withoutSize(on);
        if (bone.target) {
            on.tx = joint.x, on.ty = joint.y;
            const Point way = on.back(*bone.target);
            pose.turn = std::atan2(way.y, way.x) + (pose.scaleX < 0 ? std::numbers::pi : 0);
        }
        bone.matrix = on * pose.matrix();
        bone.matrix.tx = joint.x, bone.matrix.ty = joint.y;
    }
}

void Skeleton::poseSlots(const SkeletonData::Movement& movement) {
    for (std::size_t i = 0; i < slots_.size(); ++i) {
        const SkeletonData::Slot& given = data_->slots[i];
        put(*slots_[i].place, bones_[given.bone].matrix * given.place.matrix());
        slots_[i].alpha = 1;
        slots_[i].wanted = &given.picture;
    }
    for (const auto& way : movement.alphas) slots_[way.slot].alpha = way.curve.at(at_);
    for (const auto& way : movement.pictures)
        for (const auto& [time, picture] : way.pictures)
            if (time <= at_ + tolerance) slots_[way.slot].wanted = &picture;
    for (std::size_t i = 0; i < slots_.size(); ++i) {
        slots_[i].place->setAlpha(slots_[i].alpha);
        show(slots_[i], data_->slots[i].pivot);
    }
}

void Skeleton::show(Slot& slot, Point pivot) {
    const bool ours = slot.picture->texture() == slot.texture;  // one from outside stays
    if (ours && *slot.wanted != slot.shown) {
        slot.shown = *slot.wanted;
        slot.texture = pictures_ ? pictures_->texture(slot.shown) : nullptr;
        slot.picture->setTexture(slot.texture);
        slot.picture->readjustSize();
    }
    const Rect size = slot.picture->ownBounds();
    if (size == std::exchange(slot.size, size)) return;
    slot.picture->setPivot(size.width * pivot.x, size.height * pivot.y);
}

const ImagePtr& Skeleton::picture(std::string_view slot) const {
    if (!data_) throw Error("An empty figure has no slot " + std::string(slot));
    return slots_[data_->slot(slot)].picture;
}

std::vector<std::string> Skeleton::slotNames() const {
    std::vector<std::string> names;
    for (const Slot& slot : slots_) names.push_back(slot.place->name);
    return names;
}

int Skeleton::boneIndex(std::string_view bone) const {
    if (!data_) throw Error("An empty figure has no bone " + std::string(bone));
    return data_->bone(bone);
}

Matrix Skeleton::boneMatrix(std::string_view bone) const { return bones_[boneIndex(bone)].matrix; }

const Pose& Skeleton::offset(std::string_view bone) const { return bones_[boneIndex(bone)].offset; }

void Skeleton::setOffset(std::string_view bone, const Pose& offset) {
    bones_[boneIndex(bone)].offset = offset;
    pose();
}

void Skeleton::aim(std::string_view bone, std::optional<Point> target) {
    bones_[boneIndex(bone)].target = target;
    pose();
}

}  // namespace engine
