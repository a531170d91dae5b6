#include "activities/shapes/ShapesAndColorsMatch.h"

#include "activities/common/Placing.h"

namespace game::shapes {

namespace {

/// A family's pictures are its column's header, then the shape in each colour.
constexpr struct {
    const char *prefix, *name;
} FAMILIES[] = {{"crc_", "audio/circle.mp3"},  {"rct_", "audio/rectangle.mp3"},
                {"rhm_", "audio/rhombus.mp3"}, {"sqr_", "audio/square.mp3"},
                {"str_", "audio/star.mp3"},    {"trg_", "audio/triangle.mp3"}};
constexpr const char* COLOURS = "clr_";

constexpr unsigned SOLVED_CELLS = 2;  // that show how it goes
constexpr double TURTLE_X = 10;       // stage pixels
constexpr Point ON_PAPER{230, 100};   // design units, from the turtle's corner
constexpr double SCOOTER_FPS = 36;
constexpr double DRIVE_SECONDS = 4, DROP_SECONDS = 1.5, END_SECONDS = 3;

}  // namespace

ShapesAndColorsMatch::ShapesAndColorsMatch(const Xml& xml)
    : AnimationInterface(xml.attribute("id"),
                         ANIMATION_HAS_OWN_BACKGROUND | ANIMATION_LOWER_BACKGROUND_MUSIC),
      sheet_(needs().Sheet(xml)),
      scenery_(needs(), xml.child("scenery")),
      drag_([this](const DisplayPtr& shape) { OnStartDrag(shape); },
            [this](const DisplayPtr& shape) { OnStopDrag(shape); }) {
    for (const auto& family : FAMILIES) familyNames_.push_back(needs().Sound(family.name));
}

void ShapesAndColorsMatch::LoadContent(std::function<void()> onLoadComplete) {
    const auto require = [this](const std::string& prefix, std::size_t least) {
        const std::size_t count = sheet_.atlas()->textures(prefix).size();
        if (count < least)
            throw Error("The sheet of <animation_activity id=\"" + name() + "\"> needs " +
                        std::to_string(least) + " pictures \"" + prefix + "\"");
        return count;
    };
    const std::size_t colours = require(COLOURS, SIDE);
    for (const auto& family : FAMILIES) require(family.prefix, colours + 1);
    onLoadComplete();
}

void ShapesAndColorsMatch::Run() {
    now_.puzzle = DrawPuzzle(std::size(FAMILIES), sheet_.textures(COLOURS).size());
    now_.board = MakeBoard();
    turtleFlips_.emplace();
    cellFlips_.emplace();
    layer().addChild(OverStage(sheet_.MakeImage("activity_bg")));
    scenery_.Show(juggler(), run(), layer());

    const ClipPtr scooter = Scaled(sheet_.MakeClip("scoter_", SCOOTER_FPS));
    scooter->setPlace(StageWidth(), StageHeight() - scooter->height());
    layer().addChild(scooter);
    layer().addChild(now_.board);
    juggler().add(run(), *scooter);
    juggler().tween(run(), *scooter, DRIVE_SECONDS).x(TURTLE_X).then([this, scooter] {
        ScoterCompleted(scooter);
    });
}

void ShapesAndColorsMatch::Stopped() {
    drag_.StopTracking();
    turtleFlips_.reset();
    cellFlips_.reset();
    now_ = {};
}

std::shared_ptr<Board> ShapesAndColorsMatch::MakeBoard() const {
    const std::vector<TexturePtr> colours = sheet_.textures(COLOURS);
    Board::Headers columns, rows;
    for (unsigned i = 0; i < SIDE; ++i) {
        columns[i] = sheet_.textures(FAMILIES[now_.puzzle.families[i]].prefix).front();
        rows[i] = colours[now_.puzzle.colours[i]];
    }
    return std::make_shared<Board>(sheet_, columns, rows, Point{colours[0]->width(), colours[0]->height()});
}

ImagePtr ShapesAndColorsMatch::ShapeAt(unsigned cell) const {
    const std::vector<TexturePtr> family = sheet_.textures(FAMILIES[now_.puzzle.FamilyAt(cell)].prefix);
    const auto shape = std::make_shared<Image>(family[now_.puzzle.ColourAt(cell) + 1]);
    shape->name = "shape_" + std::to_string(cell);
    return shape;
}

void ShapesAndColorsMatch::ScoterCompleted(const ClipPtr& scooter) {
    scooter->pause();
    now_.paper = {scooter->x() + ON_PAPER.x * DesignScale(), scooter->y() + ON_PAPER.y * DesignScale()};
    juggler()
        .tween(run(), *now_.board, DROP_SECONDS, easeOutBounce)
        .y(now_.board->RestingY(scooter->y()))
        .then([this] { SolveQuestion(); });
    turtleFlips_->AnimateFlip(run(), scooter, Scaled(sheet_.MakeImage("turtle_paper"), PICTURE_SCALE));
}

void ShapesAndColorsMatch::SolveQuestion() {
    if (now_.filled == SOLVED_CELLS) return SetCurrentShape();
    const unsigned cell = CurrentCell();
    ++now_.filled;
    const ImagePtr shape = ShapeAt(cell);
    const ImagePtr& questionMark = now_.board->QuestionMark(cell);
    Resize(*shape, questionMark->width(), questionMark->height());  // the flip gives it the place
    cellFlips_->AnimateFlip(run(), questionMark, shape, [this] { SolveQuestion(); });
}

void ShapesAndColorsMatch::SetCurrentShape() {
    if (now_.filled == CELLS) {
        gameInfo().soundMngr().PlayFeedbackSound();
        juggler().call(run(), END_SECONDS, [this] { onAnimComplete(); });
        return;
    }
    const ImagePtr shape = Scaled(ShapeAt(CurrentCell()));
    shape->setPlace(now_.paper.x, now_.paper.y);
    layer().addChild(shape);
    drag_.StartTracking(shape);
}

void ShapesAndColorsMatch::OnStartDrag(const DisplayPtr& shape) {
    layer().addChild(shape);
    now_.dragStart = {shape->x(), shape->y()};
}

void ShapesAndColorsMatch::OnStopDrag(const DisplayPtr& shape) {
    const unsigned cell = CurrentCell();
    if (!Covers(shape->bounds(), now_.board->QuestionMark(cell)->boundsIn(layer()))) {
        gameInfo().soundMngr().PlayIncorrectSound();
        shape->setPlace(now_.dragStart.x, now_.dragStart.y);
        return;
    }
    drag_.StopTracking();
    now_.board->AddChildOnTopOf(shape, cell);
    ++now_.filled;
    gameInfo().soundMngr().PlayCorrectSound();
    now_.shapeName = familyNames_[now_.puzzle.FamilyAt(cell)].Play();
    SetCurrentShape();  // after the name: a praise doesn't drown what is being said
}

}  // namespace game::shapes
