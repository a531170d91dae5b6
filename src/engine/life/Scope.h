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
    bool busy() const;                      // something is kept for it: a call that waits, a tween under way

    struct Book;  // what is kept, known to Kept alone

private:
    friend class KeptBase;
    Scope* outer_;
    std::unique_ptr<Book> book_;
};

}  // namespace engine
