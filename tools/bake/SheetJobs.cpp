#include "SheetJobs.h"

#include "ImageFile.h"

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
             << std::to_string(picture->frames);
        for (auto& layer : picture->layers) {
            hash << layer.source;
            if (layer.source.starts_with("art:") || layer.source.starts_with("noto:"))
                hash << drawings.state(layer.source);
            for (auto& [name, value] : layer.values) hash << name << value;
            steps(layer.steps);
        }
        hash << "|";
        steps(picture->steps);
    }
    return hash.value;
}

/// A picture's own file lies beside the sheet; a leading slash leads from the asset folder.
std::string pathOf(const SheetPlan& plan, const std::string& name) {
    auto folder = std::filesystem::path("assets") / plan.folder;
    if (name.starts_with("/")) return (folder / name.substr(1)).string();
    return (folder / std::filesystem::path(plan.name).parent_path() / name).lexically_normal().string();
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
        Job job{.name = "", .where = picture.where, .hash = hashOf({&picture}, drawings)};
        for (auto& name : names[i]) job.outputs.push_back(pathOf(plan, name));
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

    auto base = "assets/" + plan.folder + "/" + plan.name;
    Job job{.name = base, .where = {inSheet[0]->where.file, 0}, .hash = hashOf(inSheet, drawings)};
    job.outputs = {base + ".png", base + ".xml"};
    job.parts = static_cast<int>(parts->size());
    auto sprites = std::make_shared<std::vector<Sprite>>(parts->size());
    job.part = [shared, parts, sprites, &drawings](int index) {
        auto& part = (*parts)[static_cast<size_t>(index)];
        (*sprites)[static_cast<size_t>(index)] =
            trimmed(part.name, draw(*part.picture, part.frame, drawings));
    };
    job.finish = [sprites, out, base, where = job.where] {
        auto size = pack(*sprites);
        if (size.width == 0) throw Fault(where, "the pictures need more than a sheet of 2048 x 2048");
        auto file = out / (base + ".png");
        writePng(compose(*sprites, size), file);
        writeFile(atlasXml(*sprites, file.filename()), out / (base + ".xml"));
        sprites->clear();
    };
    jobs.push_back(std::move(job));
    return jobs;
}

}  // namespace bake
