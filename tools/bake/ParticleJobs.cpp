/*
 * Makes a job out of each top line of a particle recipe; the job writes a picture and, beside it,
 * the XML settings of an emitter. readPicture() gets the line itself, a Writer the lines indented
 * below it. Both work while the jobs are made, so an unknown word is told before drawing begins;
 * the drawing waits for `finish`. The XML text goes into the hash as well as into the file.
 */
#include "ParticleJobs.h"

#include <pugixml.hpp>
#include <sstream>

#include "ImageFile.h"
#include "Sheet.h"

namespace bake {
namespace {

/// Elements of the particle file that a word of the recipe sets: "speed 100 20" is a value and its variance.
struct Meaning {
    // Names go into the file letter for letter, uneven capitals included. write() pairs them with
    // `usual` by index, so both lists need the same length.
    std::vector<const char*> elements;
    std::vector<double> usual;
};

// A sorted map gives the elements a fixed order, and so the same text and hash for the same
// values.
const std::map<std::string, Meaning>& meanings() {
    static const std::map<std::string, Meaning> all = {
        {"many", {{"maxParticles"}, {50}}},
        {"life", {{"particleLifeSpan", "particleLifespanVariance"}, {1, 0.2}}},
        {"speed", {{"speed", "speedVariance"}, {100, 20}}},
        {"angle", {{"angle", "angleVariance"}, {0, 180}}},
        {"size", {{"startParticleSize", "startParticleSizeVariance"}, {32, 0}}},
        {"endsize", {{"finishParticleSize", "FinishParticleSizeVariance"}, {32, 0}}},
        {"turn", {{"rotationStart", "rotationStartVariance"}, {0, 0}}},
        {"endturn", {{"rotationEnd", "rotationEndVariance"}, {0, 0}}},
        {"outward", {{"radialAcceleration", "radialAccelVariance"}, {0, 0}}},
        {"sideward", {{"tangentialAcceleration", "tangentialAccelVariance"}, {0, 0}}},
        {"radius", {{"maxRadius", "maxRadiusVariance"}, {0, 0}}},
        {"endradius", {{"minRadius", "minRadiusVariance"}, {0, 0}}},
        {"orbit", {{"rotatePerSecond", "rotatePerSecondVariance"}, {0, 0}}},
    };
    return all;
}

// Holds the document while it grows. write() appends, so it is meant for a single call, with
// text() after it.
class Writer {
public:
    explicit Writer(const std::string& picture) {
        root_ = document_.append_child("particleEmitterConfig");
        root_.append_child("texture").append_attribute("name") = picture.c_str();
    }

    void write(const std::vector<Line>& lines) {
        // What is understood gets erased from `given`, so what remains at the end is unknown.
        // `places` stays whole, for the faults.
        std::map<std::string, std::vector<std::string>> given;
        std::map<std::string, Where> places;
        for (auto& line : lines) {
            auto all = words(line.text);
            if (!places.insert({all[0], line.where}).second)
                throw Fault(line.where, "\"" + all[0] + "\" is there already");
            given[all[0]] = {all.begin() + 1, all.end()};
        }
        auto take = [&](const std::string& word, std::vector<double> usual) {
            auto found = given.find(word);
            if (found == given.end()) return usual;
            if (found->second.empty() || found->second.size() > usual.size())
                throw Fault(places[word],
                            "\"" + word + "\" takes 1 to " + std::to_string(usual.size()) + " numbers");
            // Numbers left out count as 0, not as usual: "speed 80" means 80 with variance 0,
            // while no speed line at all means 100 and 20.
            for (size_t i = 0; i < usual.size(); ++i)
                usual[i] = i < found->second.size() ? number(found->second[i], places[word]) : 0;
            given.erase(found);
            return usual;
        };
        // Must be asked before the loop below, where take() erases the word.
        bool radial = given.contains("radius");
        value("emitterType", radial ? 1 : 0);
        for (auto& [word, meaning] : meanings()) {
            auto values = take(word, meaning.usual);
            for (size_t i = 0; i < meaning.elements.size(); ++i) value(meaning.elements[i], values[i]);
        }
        value("duration", -1);
        point("sourcePosition", {0, 0});
        point("sourcePositionVariance", take("area", {0, 0}));
        point("gravity", take("gravity", {0, 0}));
        for (auto [word, element] :
             {std::pair("color", "startColor"), std::pair("endcolor", "finishColor")}) {
            // Unless the recipe says otherwise, particles start as opaque white and end as fully
            // transparent white.
            Color tint{1, 1, 1, word == std::string("color") ? 1.0 : 0.0}, variance{0, 0, 0, 0};
            if (auto found = given.find(word); found != given.end()) {
                if (found->second.empty()) throw Fault(places[word], "a colour is missing");
                tint = color(found->second[0], places[word]);
                if (found->second.size() > 1) variance = color(found->second[1], places[word]);
                // A text shorter than nine characters, such as #202020, has no room for two digits
                // of alpha, so alpha doesn't vary; #20202040 keeps what color() read.
                if (found->second.size() > 1 && found->second[1].size() < 9) variance.a = 0;
                given.erase(found);
            }
            paint(element, tint);
            paint((element + std::string("Variance")).c_str(), variance);
        }
        // The word alone is enough: erase() answers 1 if it was there.
        bool shining = given.erase("shining") > 0;
        value("blendFuncSource", 770);
        value("blendFuncDestination", shining ? 1 : 771);
        // Has to come last, when the known words are taken out. Of several unknown ones the first
        // by alphabet is named.
        if (!given.empty())
            throw Fault(places[given.begin()->first], "unknown word \"" + given.begin()->first + "\"");
    }

    std::string text() const {
        std::ostringstream out;
        document_.save(out, " ");
        return out.str();
    }

private:
    void value(const char* name, double number) {
        // Four significant digits: 0.33333 is written as 0.3333.
        root_.append_child(name).append_attribute("value").set_value(number, 4);
    }
    void point(const char* name, const std::vector<double>& at) {
        auto node = root_.append_child(name);
        node.append_attribute("x").set_value(at[0], 4);
        node.append_attribute("y").set_value(at[1], 4);
    }
    void paint(const char* name, const Color& tint) {
        auto node = root_.append_child(name);
        node.append_attribute("red").set_value(tint.r, 4);
        node.append_attribute("green").set_value(tint.g, 4);
        node.append_attribute("blue").set_value(tint.b, 4);
        node.append_attribute("alpha").set_value(tint.a, 4);
    }

    pugi::xml_document document_;
    // A handle into document_, without nodes of its own.
    pugi::xml_node root_;
};

}  // namespace

std::vector<Job> particleJobs(const std::filesystem::path& file, const std::string& name, Drawings& drawings,
                              const std::filesystem::path& out) {
    std::vector<Job> jobs;
    for (auto& line : readRecipe(file)) {
        Line head = line;
        // readPicture() joins the lines below to the picture's own text and would take "speed" for
        // a step.
        head.below.clear();
        auto picture = readPicture(head);
        if (picture.numbered()) throw Fault(line.where, "particles have one picture, not a clip");
        auto base = "assets/global/" + besideRecipe(name, picture.name);
        // The bare file name, as both files land in one folder: assets/global/fx/spark gives
        // spark.png.
        Writer writer(std::filesystem::path(base).filename().string() + ".png");
        writer.write(line.below);
        Job job{.name = base, .where = line.where};
        job.outputs = {base + ".png", base + ".pex"};
        Hash hash;
        // The lines below count through the XML, so a changed usual value in meanings() bakes anew
        // as well.
        hash << line.text << writer.text();
        for (auto& layer : picture.layers) hash << drawings.state(layer.source);
        job.hash = hash.value;
        // Runs when this function is long over, so everything is copied except `drawings`, which
        // must outlive the job.
        job.finish = [picture, &drawings, out, base, text = writer.text()] {
            writePng(draw(picture, 0, drawings), out / (base + ".png"));
            writeFile(text, out / (base + ".pex"));
        };
        jobs.push_back(std::move(job));
    }
    return jobs;
}

}  // namespace bake
