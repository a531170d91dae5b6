#include "engine/life/Scope.h"

#include "engine/life/Book.h"

namespace engine {

Scope::Scope(Scope* outer) : outer_(outer) {}

Scope::~Scope() {
    if (!book_) return;
    while (!book_->empty()) end();                                // destructors may keep something new for it
    while (!book_->inner.alone()) book_->inner.after()->leave();  // those live on by themselves
}

void Scope::end() {
    if (!book_) return;
    const Lingering
        lingering;  // first everything leaves, then it is destroyed: it may hold this scope's owner
    book_->end();
}

bool Scope::busy() const { return book_ && !book_->things.alone(); }

Scope::Book& Scope::book() {
    if (!book_) {
        book_ = std::make_unique<Book>();
        if (outer_) book_->joinBefore(outer_->book().inner);
    }
    return *book_;
}

bool Scope::Book::empty() const {
    for (Link* scope = inner.after(); scope != &inner; scope = scope->after())
        if (!static_cast<Book*>(scope)->empty()) return false;
    return things.alone();
}

void Scope::Book::end() {
    for (Link* scope = inner.after(); scope != &inner; scope = scope->after())
        static_cast<Book*>(scope)->end();
    while (!things.alone()) static_cast<Keepable*>(things.after())->letGo();
}

}  // namespace engine
