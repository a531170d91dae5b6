/*
 * Plays a film of atlas frames and, on its last frame, a second act whose parts run side by side:
 * a sun rises and flips into another picture, title and star fade in, and the last picture grows.
 * film_ is the measure from which the others take scale or place. The parts keep in step by their
 * delays, counted from SecondAct(), and the one in Present() calls Done().
 */
#include "framework/app/splash/PlomaSplash.h"

#include "framework/base/utils/Required.h"

namespace game {

PlomaSplash::PlomaSplash(Stage& stage, std::function<void()> onReady)
    : BrandSplash(stage, std::move(onReady), "ploma_splash",
                  {"ploma_splash.png", "ploma_splash.xml", "ding.mp3"}, "PlomaSplashError") {}

bool PlomaSplash::Prepare() {
    atlas_ = files().MakeAtlas("ploma_splash");
    if (!atlas_) return false;
    for (const char* name : {"background", "sun", "ploma_icon", "ploma_studios_2", "star_1", "presents"})
        RequiredPicture(*atlas_, name, "ploma_splash.xml");
    const TexturePtr ground = atlas_->texture("background");
    film_ = std::make_shared<Clip>(RequiredPictures(*atlas_, "anm_", "ploma_splash.xml"), 6);
    film_->setLoop(false);
    film_->pause();
    // Of this only the size lasts, as Play() sets a place of its own.
    PlaceOn({ground->width(), ground->height()}, {film_->width(), film_->height()},
            {stage().stageWidth(), stage().stageHeight()})
        .InitDisplayObjectDims(*film_);
    return true;
}

void PlomaSplash::Play() {
    film_->setPlace((stage().stageWidth() - film_->width()) / 2, 0.15 * stage().stageHeight());
    stage().addChild(film_);
    Loop::current().clock().add(life(), *film_);
    film_->lastFrameShown.listen(life(), [this] { SecondAct(); });
    film_->stop();
    film_->play();
}

ImagePtr PlomaSplash::Make(const char* name, double scale, double x, double y) {
    const auto image = std::make_shared<Image>(atlas_->texture(name));
    image->setScale(scale);
    image->setPlace(x, y);
    return image;
}

void PlomaSplash::SecondAct() {
    const double scale = film_->scale();
    Clock& clock = Loop::current().clock();
    RaiseSun();

    // With the film at y 150 and 500 high the title stands at 750, which is 100 below the film.
    const ImagePtr title = Make("ploma_studios_2", 1.4 * scale, 0, film_->y() + 1.2 * film_->height());
    title->setX((stage().stageWidth() - title->width()) / 2);
    const ImagePtr star = Make("star_1", scale, film_->x(), film_->y());
    for (const ImagePtr& image : {title, star}) {
        image->setAlpha(0);
        stage().addChild(image);
    }
    clock.tween(life(), *title, 1).alpha(1).delay(6);
    clock.tween(life(), *star, 1).alpha(1).delay(6).repeat(2).reverse();
    Present(title->y());
}

void PlomaSplash::RaiseSun() {
    const ImagePtr sun = Make("sun", 1, 0, 0);
    const auto window = std::make_shared<Container>();
    // The mask shows one sun's size, and the sun starts its own height lower, so it is hidden at
    // first and rises into view.
    window->setMask(std::make_shared<Quad>(sun->width(), sun->height()));
    window->setScale(film_->scale());
    window->setPlace(film_->x(), film_->y());
    sun->setY(sun->height());
    window->addChild(sun);
    stage().addChild(window);
    // Added again to lie over the window: the sun stays behind the film until that fades.
    stage().addChild(film_);

    Clock& clock = Loop::current().clock();
    // The sun is up at 3 s, the film gone at 4 s, and the flip begins at 5 s, before title and
    // star at 6 s and presents at 7 s.
    clock.tween(life(), *sun, 2).y(0).delay(1).then([this, sun] {
        Clock& main = Loop::current().clock();
        main.tween(life(), *film_, 1).alpha(0);
        main.call(life(), 2,
                  [this, sun] { transition_.AnimateFlip(life(), sun, Make("ploma_icon", 1, 0, 0)); });
    });
}

void PlomaSplash::Present(double top) {
    const ImagePtr presents =
        Make("presents", 0, stage().stageWidth() / 2, (top + stage().stageHeight()) / 2);
    // From the picture's own bounds, since scale 0 leaves no width to measure; the pivot makes it
    // grow from its middle.
    const Point centre = presents->ownBounds().centre();
    presents->setPivot(centre.x, centre.y);
    stage().addChild(presents);
    Clock& clock = Loop::current().clock();
    clock.tween(life(), *presents, 0.3).scale(film_->scale()).delay(7).then([this] {
        Loop::current().clock().call(life(), 5.0 / 12, [this] {
            files().Play("ding.mp3");
            Loop::current().clock().call(life(), 1, [this] { Done(); });
        });
    });
}

}  // namespace game
