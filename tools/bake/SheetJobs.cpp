#include "SheetJobs.h"

#include "ImageFile.h"
#include "Layout.h"

namespace bake {
namespace {

uint64_t hashOf(const std::vector<const Picture*>& pictures, Drawings& drawings) {
    Hash hash;
    auto steps = [&](const std::vector<Step>& all) {
        for (auto& step : all) {
            hash << step.name;
            for (auto& value : step.values) hash << value;
        }
    };
    for (auto* picture : pictures) {
        hash << picture->name << std::to_string(picture->width) << std::to_string(picture->height)
             << std::to_string(picture->frames) << picture->firstNumber;
        for (auto& layer : picture->layers) {
            hash << layer.source;
            if (layer.source.starts_with("art:") || layer.source.starts_with("noto:"))
                hash << drawings.state(layer.source);
            if (layer.source.starts_with("layout:"))
                for (auto& [held, x, y, width, height] : readLayout(layer.source, drawings, picture->where))
                    hash << std::to_string(hashOf({held}, drawings)) << std::to_string(x) << std::to_string(y)
                         << std::to_string(width) << std::to_string(height);
            // A value may be the whole path of a drawing within this one: scene=meteors/card.
            for (auto& [name, value] : layer.values) hash << name << value << drawings.state("art:" + value);
            steps(layer.steps);
        }
        hash << "|";
        steps(picture->steps);
    }
    return hash.value;
}

}  // namespace

std::vector<Job> sheetJobs(const std::shared_ptr<const SheetPlan>& shared, Drawings& drawings,
                           const std::filesystem::path& out) {
    std::vector<Job> jobs;
    auto& plan = *shared;
    auto names = namesOf(plan);
    std::vector<const Picture*> inSheet;
    struct Part {
        const Picture* picture;
        int frame;
        std::string name;
    };
    auto parts = std::make_shared<std::vector<Part>>();
    for (size_t i = 0; i < plan.pictures.size(); ++i) {
        auto& picture = plan.pictures[i];
        if (!picture.isFile()) {
            inSheet.push_back(&picture);
            for (int frame = 0; frame < picture.frames; ++frame)
                parts->push_back({&picture, frame, names[i][static_cast<size_t>(frame)]});
            continue;
        }
        Job job;
        job.where = picture.where;
        job.hash = hashOf({&picture}, drawings);
        for (auto& name : names[i])
            job.outputs.push_back("assets/" + plan.folder + "/" + besideRecipe(plan.name, name));
        job.name = job.outputs[0];
        job.parts = picture.frames;
        job.part = [shared, &picture, &drawings, out, outputs = job.outputs](int frame) {
            auto surface = draw(picture, frame, drawings);
            auto file = out / outputs[static_cast<size_t>(frame)];
            file.extension() == ".jpg" ? writeJpg(surface, file) : writePng(surface, file);
        };
        job.finish = [] {};
        jobs.push_back(std::move(job));
    }
    if (inSheet.empty()) return jobs;

    auto base = "assets/" + plan.folder + "/" + plan.name + (plan.skeleton ? "_tex" : "");
    auto list = base + (plan.skeleton ? ".json" : ".xml");
    Job job;
    job.name = base;
    job.where = {inSheet[0]->where.file, 0};
    job.hash = hashOf(inSheet, drawings);
    job.outputs = {base + ".png", list};
    job.parts = static_cast<int>(parts->size());
    auto sprites = std::make_shared<std::vector<Sprite>>(parts->size());
    job.part = [shared, parts, sprites, &drawings](int index) {
        auto& part = (*parts)[static_cast<size_t>(index)];
        (*sprites)[static_cast<size_t>(index)] =
            trimmed(part.name, draw(*part.picture, part.frame, drawings));
    };
    job.finish = [sprites, out, base, list, where = job.where] {
        auto size = pack(*sprites);
        if (size.width == 0) throw Fault(where, "the pictures need more than a sheet of 2048 x 2048");
        auto file = out / (base + ".png");
        writePng(compose(*sprites, size), file);
        writeFile(list.ends_with(".json") ? atlasJson(*sprites, file.filename())
                                          : atlasXml(*sprites, file.filename()),
                  out / list);
        sprites->clear();
    };
    jobs.push_back(std::move(job));
    return jobs;
}

}  // namespace bake
