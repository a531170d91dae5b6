#include "app/Toys.h"

#include "engine/display/Clip.h"
#include "engine/display/TextField.h"

namespace tests {

using namespace engine;

namespace {

constexpr auto folder = "assets/global/";

void need(const std::string& error) {
    if (!error.empty()) throw Error(error);
}

}  // namespace

Toys::Toys(Loop& loop) : loop_(loop) {
    loop.files().text(life_, Folder::application, "data.xml",
                      [this](const std::string& text, const std::string& error) {
                          need(error);
                          load(Xml::parse(text).child("toys"));
                      });
    loop.listenToKeys(life_, 0, [this](Key& key) {
        if (key.code == Key::back) loop_.exit();
    });
}

App Toys::app() {
    return {.start = [](Loop& loop) { return std::make_shared<Toys>(loop); }};
}

void Toys::load(const Xml& list) {
    const std::string path = folder + list.attribute("path");
    Files& files = loop_.files();
    sound_ = loop_.sounds().sound(Folder::application, folder + list.attribute("file"));
    sound_->load(life_, need);
    files.picture(life_, Folder::application, path + ".png",
                  [this](BitmapPtr picture, const std::string& error) {
                      need(error);
                      sheet_ = picture;
                  });
    files.text(life_, Folder::application, path + ".xml",
               [this, list](const std::string& text, const std::string& error) {
                   need(error);
                   atlas_ = std::make_shared<Atlas>(Texture::from(sheet_), Xml::parse(text));
                   loop_.stage().addChild(std::make_shared<Image>(atlas_->texture("sky")));
                   for (const Xml& toy : list.children("toy")) show(toy);
               });
}

void Toys::show(const Xml& toy) {
    const DisplayPtr object = make(toy);
    object->name = toy.attribute("name");
    object->setPivot(object->width() / 2, object->height() / 2);
    object->setPlace(toy.number("x"), toy.number("y"));
    loop_.stage().addChild(object);

    if (const auto mask = toy.given("mask")) {
        const auto window = std::make_shared<Image>(atlas_->texture(*mask));
        window->setMaskThreshold(0.5);
        window->setPlace(object->width() / 2 - window->width() / 2, 0);
        object->setMask(window);
    }
    if (const Xml move = toy.child("move"))
        loop_.clock()
            .tween(life_, *object, move.number("seconds"))
            .to(propertyNamed(move.attribute("property")), move.number("to"))
            .repeat(0)
            .reverse();
    if (const auto how = toy.given("tap")) {
        object->buttonCursor = true;
        object->touched.listen(life_, [this, how = *how](TouchEvent& event) {
            if (event.on(event.listener, Touch::began)) answer(event.listener, how);
        });
    }
}

DisplayPtr Toys::make(const Xml& toy) {
    if (const auto text = toy.given("text"))
        return std::make_shared<TextField>(400, 80, *text, TextFormat{.size = 60});
    if (const auto frames = toy.given("clip")) {
        const auto clip = std::make_shared<Clip>(atlas_->textures(*frames), toy.number("rate"));
        clip->play();
        loop_.clock().add(life_, *clip);
        return clip;
    }
    return std::make_shared<Image>(atlas_->texture(toy.attribute("picture")));
}

void Toys::answer(DisplayObject& toy, const std::string& how) {
    if (how == "error") throw Error(toy.name + " is broken");
    if (how == "sound") sound_->play();
    if (how == "turn") loop_.clock().tween(life_, toy, 0.5).rotation(toy.rotation() + 1);
}

}  // namespace tests
