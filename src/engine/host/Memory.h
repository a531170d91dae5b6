#pragma once

namespace engine {

/// First thing in our tools' `main`: fresh memory comes in large pages, which halves what a load of pictures
/// takes. The C library reads that wish only as a process begins, so this one begins again. The app doesn't:
/// the browser that it opens a link with would inherit the wish.
void useLargePages(char** words);

double residentBytes();

/// Gives the memory of pictures back to the system as they go. Left alone, glibc keeps it in pieces: 670 MB
/// after ten loads of the whole app, instead of 130.
void returnBigBlocks();

/// What a screen has freed in smaller pieces stays with glibc too: some 35 MB after twenty games.
void returnSmallBlocks();

}  // namespace engine
