#include "Xml.h"

#include "Fault.h"

namespace bake {
namespace {

/// The element that a closing tag finds open, though it should have been closed before.
pugi::xml_node unclosed(const pugi::xml_document& document, const std::string& text, size_t noticed) {
    if (noticed + 1 >= text.size()) return {};  // at the end there is no such tag
    const size_t tag = text.rfind("</", noticed) + 2;
    const auto closed = text.substr(tag, text.find_first_of("> \n", tag) - tag);
    for (auto node = document.last_child(); node; node = node.last_child())
        if (node.parent().name() == closed) return node;
    return {};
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
        if (auto node = unclosed(document, text, size_t(result.offset)))
            throw fault(node.offset_debug(), "<" + std::string(node.name()) + "> isn't closed");
    if (result.status == pugi::status_bad_attribute) {  // a missing quote is noticed in a later line
        pugi::xml_node last = document;
        while (last.last_child()) last = last.last_child();
        throw fault(last.offset_debug(),
                    "an attribute of <" + std::string(last.name()) + "> doesn't read name=\"value\"");
    }
    throw fault(result.offset, result.description());
}

}  // namespace bake
