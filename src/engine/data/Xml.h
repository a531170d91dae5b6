#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace pugi {
class xml_document;
struct xml_node_struct;
}  // namespace pugi

namespace engine {

/// An element of an XML tree in memory, or none (then everything asked of it is empty).
/// Copies mean the same element; the tree lives as long as one of its elements is held.
class Xml {
public:
    Xml() = default;
    static Xml parse(std::string_view text);  // the root element; bad XML is an error with its line
    static Xml make(std::string_view name);   // a new tree
    Xml copy() const;                         // a tree of its own

    explicit operator bool() const { return node_ != nullptr; }
    bool operator==(const Xml&) const = default;

    std::string name() const;
    std::string text() const;
    std::string print() const;

    bool has(std::string_view attribute) const;
    std::string attribute(std::string_view name) const;  // "" when absent
    std::optional<std::string> given(std::string_view attribute) const;
    double number(std::string_view attribute) const;  // 0 when absent
    int whole(std::string_view attribute) const;
    unsigned natural(std::string_view attribute) const;  // -1 is "none"
    bool isTrue(std::string_view attribute) const;       // exactly "true"
    std::vector<std::string> attributes() const;         // their names
    void set(std::string_view attribute, std::string_view value) const;
    void removeAttribute(std::string_view name) const;

    Xml parent() const;
    Xml child(std::string_view name) const;  // the first of that name
    std::vector<Xml> children() const;       // elements, in order
    std::vector<Xml> children(std::string_view name) const;
    Xml add(std::string_view name) const;  // a new last child
    Xml add(const Xml& copied) const;
    void remove() const;  // from its parent; whoever holds it can still read it

private:
    Xml(std::shared_ptr<pugi::xml_document> tree, pugi::xml_node_struct* node);
    std::shared_ptr<pugi::xml_document> tree_;
    pugi::xml_node_struct* node_ = nullptr;
};

}  // namespace engine
