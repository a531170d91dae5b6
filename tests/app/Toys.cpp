/*
 * Builds a small scene from an XML list of toys. The constructor asks for data.xml and hands its
 * "toys" element to load, which asks for the sheet picture and the atlas text and then runs show
 * for each "toy" element. There make picks the kind of display object from the attributes, show
 * places it and adds mask, movement and tap, and answer carries out a tap. File callbacks run
 * later than the calls that ask for them, and some read what an earlier request stored, so the
 * order of requests matters. Listeners, requests and tweens hang on life_, and card changes on
 * changing_.
 */
#include "tests/app/Toys.h"

#include <sstream>

#include "engine/display/Quad.h"
#include "engine/display/TextField.h"
#include "engine/effects/Clip.h"
#include "engine/effects/Particles.h"
#include "engine/effects/PictureChange.h"
#include "engine/effects/Scroller.h"
#include "engine/effects/Skeleton.h"

namespace tests {

using namespace engine;

namespace {

constexpr auto folder = "assets/global/";

// An empty text means success. Any other becomes an Error thrown out of the callback that received
// it.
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

// Needs the sheet before the atlas: the second callback reads sheet_, which the first one fills,
// so the picture has to be delivered first.
void Toys::load(const Xml& list) {
    const std::string path = folder + list.attribute("path");
    Files& files = loop_.files();
    sound_ = loop_.sounds().sound(Folder::application, folder + list.attribute("file"));
    // need is itself the callback here, so a sound that can't be loaded throws just as a file
    // does.
    sound_->load(life_, need);
    files.picture(life_, Folder::application, path + ".png",
                  [this](BitmapPtr picture, const std::string& error) {
                      need(error);
                      sheet_ = picture;
                  });
    // The list is captured as a copy, since the caller's element is a temporary that is gone once
    // load returns.
    files.text(life_, Folder::application, path + ".xml",
               [this, list](const std::string& text, const std::string& error) {
                   need(error);
                   atlas_ = std::make_shared<Atlas>(Texture::from(sheet_), Xml::parse(text));
                   loop_.stage().addChild(std::make_shared<Image>(atlas_->texture("sky")));
                   for (const Xml& toy : list.children("toy")) show(toy);
               });
}

// Runs from the atlas callback, because make and the mask both take textures from atlas_.
void Toys::show(const Xml& toy) {
    const DisplayPtr object = make(toy);
    object->name = toy.attribute("name");
    // With the pivot in the middle, x and y give the toy's centre and turns go round it. The size
    // is read once, so content that a figure or a particle toy gains later doesn't move the pivot.
    object->setPivot(object->width() / 2, object->height() / 2);
    object->setPlace(toy.number("x"), toy.number("y"));
    loop_.stage().addChild(object);

    if (const auto mask = toy.given("mask")) {
        // The mask is centred across the toy and starts at its top: for a toy 200 wide and a mask
        // 120 wide, x is 100 - 60 = 40.
        const auto window = std::make_shared<Image>(atlas_->texture(*mask));
        window->setMaskThreshold(0.5);
        window->setPlace(object->width() / 2 - window->width() / 2, 0);
        object->setMask(window);
    }
    // Repeating 0 times means without end, and reverse leads every second pass back, so the
    // property swings between its present value and "to".
    if (const Xml move = toy.child("move"))
        loop_.clock()
            .tween(life_, *object, move.number("seconds"))
            .to(propertyNamed(move.attribute("property")), move.number("to"))
            .repeat(0)
            .reverse();
    if (const auto how = toy.given("tap")) {
        object->buttonCursor = true;
        // The listener keeps its own copy of the word, because the local one ends with this block.
        object->touched.listen(life_, [this, how = *how](TouchEvent& event) {
            if (event.on(event.listener, Touch::began)) answer(event.listener, how);
        });
    }
}

// The first attribute found decides, in the order below: an element with both "text" and "clip"
// becomes a text. With none of them, "picture" names the texture.
DisplayPtr Toys::make(const Xml& toy) {
    if (const auto text = toy.given("text"))
        return std::make_shared<TextField>(400, 80, *text, TextFormat{.size = 60});
    if (const auto frames = toy.given("clip")) {
        const auto clip = std::make_shared<Clip>(atlas_->textures(*frames), toy.number("rate"));
        clip->play();
        loop_.clock().add(life_, *clip);
        return clip;
    }
    if (const auto path = toy.given("figure")) return figure(folder + *path);
    if (const auto path = toy.given("particles")) return particles(folder + *path);
    if (const auto names = toy.given("cards")) return cards(*names);
    if (const auto prefix = toy.given("row")) return row(*prefix);
    return std::make_shared<Image>(atlas_->texture(toy.attribute("picture")));
}

/// Walks on the spot; empty until its files are there.
DisplayPtr Toys::figure(const std::string& path) {
    Files& files = loop_.files();
    const auto walker = std::make_shared<Skeleton>();
    // Both values are shared with the callbacks below, which outlive this call. The picture is
    // asked for last and its callback reads both, so the two texts must have arrived by then.
    const auto bones = std::make_shared<Value>(), list = std::make_shared<Value>();
    for (const auto& [ending, value] : {std::pair{"_ske.json", bones}, std::pair{"_tex.json", list}})
        files.text(life_, Folder::application, path + ending,
                   [value = value](const std::string& text, const std::string& error) {
                       need(error);
                       *value = Value::fromJson(text);
                   });
    files.picture(life_, Folder::application, path + "_tex.png",
                  [walker, bones, list](BitmapPtr picture, const std::string& error) {
                      need(error);
                      walker->fill(std::make_shared<SkeletonData>(*bones),
                                   std::make_shared<Atlas>(Texture::from(picture), *list));
                  });
    walker->play("walk");
    // Whatever animation completes, the walk follows. This also brings the figure back to walking
    // after the single "wave" that answer plays.
    walker->completed.listen(life_, [](Skeleton& one) { one.play("walk"); });
    return walker;
}

// Returns an empty container at once, so that show can place it; the sparks join it when their
// files are there.
DisplayPtr Toys::particles(const std::string& path) {
    const auto place = std::make_shared<Container>();
    // A shared slot that carries the picture from the first callback to the second, which must run
    // after it.
    const auto picture = std::make_shared<BitmapPtr>();
    loop_.files().picture(life_, Folder::application, path + ".png",
                          [picture](BitmapPtr read, const std::string& error) {
                              need(error);
                              *picture = read;
                          });
    loop_.files().text(life_, Folder::application, path + ".pex",
                       [this, place, picture](const std::string& text, const std::string& error) {
                           need(error);
                           const auto sparks =
                               std::make_shared<Particles>(Xml::parse(text), Texture::from(*picture));
                           place->addChild(sparks);
                           loop_.clock().add(life_, *sparks);
                           sparks->start();
                       });
    return place;
}

/// Shows the first; the others wait in its tag.
DisplayPtr Toys::cards(const std::string& names) {
    const auto holder = std::make_shared<Container>();
    std::istringstream words(names);
    Value::List hidden;
    for (std::string name; words >> name;)
        hidden.emplace_back(std::make_shared<Image>(atlas_->texture(name)));
    // Needs at least one name, as front has no meaning on an empty list. From "one two" the child
    // is "one" and the tag keeps "two".
    holder->addChild(hidden.front().as<Image>());
    hidden.erase(hidden.begin());
    holder->tag = hidden;
    return holder;
}

DisplayPtr Toys::row(const std::string& prefix) {
    const auto shelf = std::make_shared<Scroller>(680, 130, Scroller::Direction::horizontal);
    shelf->setBackground(std::make_shared<Quad>(680, 130, 0xffffff));
    shelf->setLayout(24, 24, 24);
    for (const TexturePtr& texture : atlas_->textures(prefix)) {
        const auto item = std::make_shared<Image>(texture);
        // The item isn't on the shelf yet, so the count is still one short: the first gets the
        // prefix and 1.
        item->name = prefix + std::to_string(shelf->items().size() + 1);
        item->setPivot(item->width() / 2, item->height() / 2);
        // One flag per item tells a tap from a scroll: began then ended turns the item, but began,
        // moved, ended does nothing. It is held by pointer so that the lambda can write to it.
        item->touched.listen(life_, [this, still = std::make_shared<bool>()](TouchEvent& event) {
            const Touch* touch = event.on(event.listener);
            if (touch->phase == Touch::began) *still = true;
            if (touch->phase == Touch::moved) *still = false;
            if (touch->phase == Touch::ended && *still) answer(event.listener, "turn");
        });
        shelf->addItem(item);
    }
    return shelf;
}

// A word that matches none of these does nothing.
void Toys::answer(DisplayObject& toy, const std::string& how) {
    if (how == "error") throw Error(toy.name + " is broken");
    if (how == "sound") sound_->play();
    // Throws std::bad_cast when the toy isn't a Skeleton.
    if (how == "wave") dynamic_cast<Skeleton&>(toy).play("wave", 1);
    // Taps during a running change are ignored. The word suits toys from cards, since the cast to
    // Container is unchecked and the tag must hold a list.
    if (how == "change" && !changing_.busy()) {
        const auto holder = std::static_pointer_cast<Container>(toy.shared_from_this());
        const Value::List& hidden = toy.tag.asList();
        // Both pictures are taken before the tag is replaced, because hidden refers to the list
        // inside the old tag.
        const DisplayPtr before = holder->childAt(0), next = hidden.front().as<DisplayObject>();
        toy.tag = Value::List{before};
        changePictures(changing_, holder, before, next, ChangeKind::flip, Side::left, 0.6, nullptr);
    }
    // The goal counts from the present angle: a tap at 0.4 during a turn leads to 1.4.
    if (how == "turn") loop_.clock().tween(life_, toy, 0.5).rotation(toy.rotation() + 1);
}

}  // namespace tests
