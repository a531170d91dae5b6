// Shows the tests' app in a window; after the word "play" plays it from a script.
#include <string_view>

#include "app/Toys.h"

int main(int count, char** words) {
    if (count > 1 && words[1] == std::string_view("play"))
        return engine::playApp(count - 1, words + 1, tests::Toys::app());
    return engine::showApp(count, words, tests::Toys::app());
}
