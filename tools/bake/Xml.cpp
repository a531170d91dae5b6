#include "Xml.h"

#include "Fault.h"

namespace bake {
namespace {

/// The element that was read last.
pugi::xml_node lastIn(pugi::xml_node node) {
    while (node.last_child()) node = node.last_child();
    return node;
}

/// For a closing tag that doesn't fit, or a text that ends too early.
Fault mismatch(const std::string& text, size_t noticed, const std::string& file) {
    const bool ended = noticed + 1 >= text.size();
    const size_t tag = ended ? text.size() : text.rfind("</", noticed);
    const auto closed = ended ? "" : text.substr(tag + 2, text.find_first_of("> \n", tag) - tag - 2);

    // An element in the tag's place would lie in all that are open there.
    pugi::xml_document before;
    before.load_string((text.substr(0, tag) + "<here/>").c_str());
    for (auto open = lastIn(before).parent(); open; open = open.parent())
        if (open.parent().name() == closed)
            return {{file, lineAt(text, size_t(open.offset_debug()))},
                    "<" + std::string(open.name()) + "> isn't closed"};
    return {{file, lineAt(text, tag)}, "</" + closed + "> closes nothing"};
}

}  // namespace

pugi::xml_document parseXml(const std::string& text, const std::filesystem::path& file, unsigned options) {
    pugi::xml_document document;
    auto result = document.load_buffer(text.data(), text.size(), options, pugi::encoding_utf8);
    if (result) return document;

    auto fault = [&](ptrdiff_t offset, const std::string& reason) {
        return Fault({file.string(), lineAt(text, size_t(offset))}, reason);
    };
    if (result.status == pugi::status_end_element_mismatch)
        throw mismatch(text, size_t(result.offset), file.string());
    if (result.status == pugi::status_bad_attribute) {  // a missing quote is noticed in a later line
        const auto last = lastIn(document);
        throw fault(last.offset_debug(),
                    "an attribute of <" + std::string(last.name()) + "> doesn't read name=\"value\"");
    }
    throw fault(result.offset, result.description());
}

}  // namespace bake
