#pragma once

#include <memory>

namespace engine {

/// The life of a run, a visit, a showing: what was kept for it is gone when it ends.
/// A private member of the object whose `this` the callbacks hold.
class Scope {
public:
    explicit Scope(Scope* outer);  // ends with it at the latest; with none, as its owner dies
    Scope(const Scope&) = delete;  // the owner stays in place, and so does its `this`
    Scope& operator=(const Scope&) = delete;
    ~Scope();

    void end();                             // and can be used again
    Scope& anew() { return end(), *this; }  // for what must not be there twice
    bool busy() const;  // something is kept for it itself: a call that waits, a tween under way

private:
    friend class Keeper;
    struct Book;
    Book& book();

    Scope* outer_;                // may be a later member of the same class: not touched before it is needed
    std::unique_ptr<Book> book_;  // from the first thing kept
};

}  // namespace engine
