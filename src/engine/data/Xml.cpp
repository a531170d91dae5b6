/*
 * Reads, changes and prints XML through light handles on a pugixml tree. Each handle holds a node
 * and a share in the whole document, so the tree lives as long as any handle to it. Copying a
 * handle gives the same node, and const methods still change the tree; copy() makes a separate
 * one. A search that finds nothing gives an empty handle, on which pugixml's calls do nothing and
 * reads give empty results, so lookups can be chained without checks.
 */
#include "engine/data/Xml.h"

#include <algorithm>
#include <pugixml.hpp>
#include <sstream>

#include "engine/data/Text.h"
#include "engine/life/Errors.h"

namespace engine {

namespace {

pugi::xml_node at(pugi::xml_node_struct* node) { return pugi::xml_node(node); }

// The document can hold other nodes, such as comments, beside its root element.
pugi::xml_node firstElement(pugi::xml_node parent) {
    return parent.find_child([](pugi::xml_node child) { return child.type() == pugi::node_element; });
}

}  // namespace

// A handle without a node drops the tree too, so a failed lookup doesn't keep a document in
// memory.
Xml::Xml(std::shared_ptr<pugi::xml_document> tree, pugi::xml_node_struct* node)
    : tree_(node ? std::move(tree) : nullptr), node_(node) {}

Xml Xml::parse(std::string_view text) {
    auto tree = std::make_shared<pugi::xml_document>();
    pugi::xml_parse_result result = tree->load_buffer(text.data(), text.size());
    if (!result) {
        auto end = text.begin() + std::clamp<std::ptrdiff_t>(result.offset, 0, text.size());
        throw Error("bad XML in line " + std::to_string(1 + std::count(text.begin(), end, '\n')) + ": " +
                    result.description());
    }
    pugi::xml_node root = firstElement(*tree);
    if (!root) throw Error("bad XML in line 1: No element found");
    return {tree, root.internal_object()};
}

Xml Xml::make(std::string_view name) {
    auto tree = std::make_shared<pugi::xml_document>();
    // pugixml wants names closed by a zero, which a view doesn't promise; hence the strings made
    // here and below.
    pugi::xml_node root = tree->append_child(std::string(name).c_str());
    return {tree, root.internal_object()};
}

Xml Xml::copy() const {
    if (!node_) return {};
    auto tree = std::make_shared<pugi::xml_document>();
    // Copies all that is below the node as well. The copy is the root of its own document, so
    // parent() of it is empty.
    pugi::xml_node root = tree->append_copy(at(node_));
    return {tree, root.internal_object()};
}

std::string Xml::name() const { return at(node_).name(); }

std::string Xml::text() const {
    std::string text;
    // Only the element's own text, not that of elements inside: <a>x<b>y</b>z</a> gives "xz".
    for (pugi::xml_node part : at(node_))
        if (part.type() == pugi::node_pcdata || part.type() == pugi::node_cdata) text += part.value();
    return text;
}

std::string Xml::print() const {
    std::ostringstream out;
    at(node_).print(out, "  ");
    return out.str();
}

bool Xml::has(std::string_view attribute) const {
    return !at(node_).attribute(std::string(attribute).c_str()).empty();
}

std::string Xml::attribute(std::string_view name) const {
    // A missing attribute reads as an empty text, just like an empty one; has() and given() tell
    // them apart. The number readers below therefore give 0 for it.
    return at(node_).attribute(std::string(name).c_str()).value();
}

std::optional<std::string> Xml::given(std::string_view attribute) const {
    pugi::xml_attribute found = at(node_).attribute(std::string(attribute).c_str());
    return found ? std::optional<std::string>(found.value()) : std::nullopt;
}

double Xml::number(std::string_view name) const { return numberFrom(attribute(name)); }

int Xml::whole(std::string_view name) const { return wholeFrom(attribute(name)); }

unsigned Xml::natural(std::string_view name) const { return unsignedFrom(attribute(name)); }

// Exactly "true": neither "True" nor "1" counts.
bool Xml::isTrue(std::string_view name) const { return attribute(name) == "true"; }

std::vector<std::string> Xml::attributes() const {
    std::vector<std::string> names;
    for (pugi::xml_attribute attribute : at(node_).attributes()) names.push_back(attribute.name());
    return names;
}

void Xml::set(std::string_view attribute, std::string_view value) const {
    std::string name(attribute);
    pugi::xml_attribute found = at(node_).attribute(name.c_str());
    if (!found) found = at(node_).append_attribute(name.c_str());
    // An attribute that is there keeps its place among the others; a new one goes to the end.
    found.set_value(std::string(value).c_str());
}

void Xml::removeAttribute(std::string_view name) const {
    at(node_).remove_attribute(std::string(name).c_str());
}

Xml Xml::parent() const {
    pugi::xml_node parent = at(node_).parent();
    // Above the root is the document itself, which is no element, so the root's parent is an empty
    // handle.
    return parent.type() == pugi::node_element ? Xml(tree_, parent.internal_object()) : Xml();
}

Xml Xml::child(std::string_view name) const {
    // The first child of that name; the others come from children(name).
    return {tree_, at(node_).child(std::string(name).c_str()).internal_object()};
}

std::vector<Xml> Xml::children() const {
    std::vector<Xml> found;
    for (pugi::xml_node child : at(node_))
        if (child.type() == pugi::node_element) found.push_back({tree_, child.internal_object()});
    return found;
}

std::vector<Xml> Xml::children(std::string_view name) const {
    std::vector<Xml> found;
    for (pugi::xml_node child : at(node_))
        if (name == child.name()) found.push_back({tree_, child.internal_object()});
    return found;
}

Xml Xml::add(std::string_view name) const {
    return {tree_, at(node_).append_child(std::string(name).c_str()).internal_object()};
}

Xml Xml::add(const Xml& copied) const {
    // The source may belong to another document and stays as it is; the handle given back is for
    // the new copy.
    return {tree_, at(node_).append_copy(at(copied.node_)).internal_object()};
}

void Xml::remove() const {
    // Beside the root it is out of the way, and other holders of it don't read freed memory.
    if (parent()) tree_->append_move(at(node_));
}

}  // namespace engine
