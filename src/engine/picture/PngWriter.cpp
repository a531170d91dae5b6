#include "engine/picture/PngWriter.h"

#include <zlib.h>

#include "engine/life/Errors.h"

namespace engine {

struct PngWriter::Stream {
    Stream() {
        if (deflateInit(&z, 6) != Z_OK) throw Error("No memory to write a picture");
    }
    ~Stream() { deflateEnd(&z); }

    void pack(Bytes& input, Bytes& output, int flush) {
        std::array<std::uint8_t, 16384> piece;
        z.next_in = input.data();
        z.avail_in = unsigned(input.size());
        do {
            z.next_out = piece.data();
            z.avail_out = piece.size();
            deflate(&z, flush);
            output.insert(output.end(), piece.begin(), piece.end() - z.avail_out);
        } while (z.avail_out == 0);
    }

    z_stream z{};
};

namespace {

void put(Bytes& bytes, std::uint32_t number) {
    for (int shift = 24; shift >= 0; shift -= 8) bytes.push_back(std::uint8_t(number >> shift));
}

}  // namespace

PngWriter::PngWriter(const Bitmap& picture) : picture_(picture), stream_(std::make_unique<Stream>()) {
    file_ = {0x89, 'P', 'N', 'G', '\r', '\n', 0x1a, '\n'};
    Bytes header;
    put(header, std::uint32_t(picture.width()));
    put(header, std::uint32_t(picture.height()));
    header.insert(header.end(), {8, 6, 0, 0, 0});  // 8 bits a channel, with alpha
    chunk("IHDR", header);
}

PngWriter::~PngWriter() = default;

bool PngWriter::write(int rows) {
    const int end = std::min(picture_.height(), row_ + rows);
    const std::size_t width = std::size_t(picture_.width());
    Bytes lines;
    lines.reserve(std::size_t(end - row_) * (width * 4 + 1));
    for (; row_ < end; ++row_) {
        // Each byte less the one of the pixel before it: packs better.
        lines.push_back(1);
        std::uint32_t before = 0;
        for (const std::uint32_t pixel : picture_.pixels().subspan(std::size_t(row_) * width, width)) {
            for (const int shift : {16, 8, 0, 24})
                lines.push_back(std::uint8_t((pixel >> shift) - (before >> shift)));
            before = pixel;
        }
    }
    const bool last = row_ == picture_.height();
    stream_->pack(lines, packed_, last ? Z_FINISH : Z_NO_FLUSH);
    if (last) {
        chunk("IDAT", packed_);
        chunk("IEND", {});
    }
    return last;
}

Bytes PngWriter::take() { return std::move(file_); }

void PngWriter::chunk(const char* kind, std::span<const std::uint8_t> content) {
    put(file_, std::uint32_t(content.size()));
    const std::size_t start = file_.size();
    file_.insert(file_.end(), kind, kind + 4);
    file_.insert(file_.end(), content.begin(), content.end());
    put(file_, std::uint32_t(crc32(0, &file_[start], unsigned(file_.size() - start))));
}

}  // namespace engine
