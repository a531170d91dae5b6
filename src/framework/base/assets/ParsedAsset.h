#pragma once

#include "framework/base/assets/FileAsset.h"

namespace game {

/// A file that is read as text and parsed.
class ParsedAsset : public FileAsset {
public:
    ParsedAsset(std::string file, bool isLanguageSpecific);

    void Load(Scope& scope, const std::string& basePath, std::function<void()> onLoadComplete) override;
    void Unload() override;

protected:
    virtual void Parse(const std::string& text) = 0;  // what it throws is a failure of the load
    virtual void Clear() = 0;

private:
    void Read(const std::string& path, int readsLeft);
    bool TryToParse(const std::string& path, const std::string& text);
};

/// Layouts, the lists of sprite sheets, particle effects (".pex").
class XmlFileAsset : public ParsedAsset {
public:
    using ParsedAsset::ParsedAsset;
    Xml xml() const override { return xml_; }

private:
    void Parse(const std::string& text) override { xml_ = Xml::parse(text); }
    void Clear() override { xml_ = {}; }
    Xml xml_;
};

class TextFileAsset : public ParsedAsset {
public:
    using ParsedAsset::ParsedAsset;
    Value json() const override { return json_; }

private:
    void Parse(const std::string& text) override { json_ = Value::fromJson(text); }
    void Clear() override { json_ = {}; }
    Value json_;
};

/// JSON in a file that ends in "bbin".
class ByteArrayAsset : public ParsedAsset {
public:
    using ParsedAsset::ParsedAsset;
    Value byteArray() const override { return json_; }

private:
    void Parse(const std::string& text) override { json_ = Value::fromJson(text); }
    void Clear() override { json_ = {}; }
    Value json_;
};

}  // namespace game
