#include "engine/sound/Sound.h"

#include <algorithm>
#include <cmath>

#include "engine/life/Errors.h"

namespace engine {

// Channels.

void Channel::setVolume(double volume) {
    volume_ = volume;
    if (device_) device_->setVolume(heard_, volume);
}

void Channel::stop() { end(State::over); }

void Channel::start() {
    state_ = State::playing;
    if (device_ && data_->samples) heard_ = device_->start(data_->samples, from_, passes_, volume_);
}

void Channel::advance(double milliseconds) {
    constexpr double tolerance = 0.001;
    const double pass = data_->length - from_;
    position_ += milliseconds;
    while (position_ >= data_->length - tolerance) {
        if (pass <= tolerance || passes_ == 1) {
            position_ = data_->length;
            state_ = State::over;  // the device is a little behind: it plays out by itself
            device_ = nullptr;
            return;
        }
        if (passes_ != endless) --passes_;
        position_ = std::max(position_ - pass, from_);
    }
}

void Channel::end(State state) {
    if (device_) device_->stop(heard_);
    device_ = nullptr;
    state_ = state;
    if (state == State::over) ended.dropAll();
}

// Sounds.

Sound::Sound(Sounds& sounds, Folder folder, std::string path)
    : sounds_(sounds), folder_(folder), data_(std::make_shared<SoundData>(SoundData{std::move(path)})) {}

Sound::~Sound() { close(); }

void Sound::load(Scope& scope, Callback<std::string> done) {
    struct Loaded {
        double length = 0;
        SoundDevice::SamplesPtr samples;
    };
    close();
    const auto decode = [device = sounds_.device_](const Bytes& file) {
        const Mp3 facts = Mp3::read(file);
        return Loaded{facts.milliseconds(), device ? device->decode(file, facts) : nullptr};
    };
    data_->read =
        sounds_.files_.read<Loaded>(scope, folder_, data_->path, decode,
                                    [data = data_, done = std::move(done)](Loaded loaded, std::string error) {
                                        data->loaded = error.empty();
                                        data->length = loaded.length;
                                        data->samples = std::move(loaded.samples);
                                        if (done) done(std::move(error));
                                    });
}

void Sound::close() { data_->read.close(); }

ChannelPtr Sound::play(double from, int times, double volume) {
    auto& channels = sounds_.channels_;
    const auto sounding = std::count_if(channels.begin(), channels.end(),
                                        [](const ChannelPtr& channel) { return channel->playing(); });
    if ((!data_->loaded && !data_->read.busy()) || sounding >= Sounds::most) return nullptr;

    auto channel = std::make_shared<Channel>();
    channel->data_ = data_;
    channel->device_ = sounds_.device_.get();
    channel->from_ = channel->position_ = std::max(from, 0.0);
    channel->passes_ = std::max(times, 1);
    channel->volume_ = volume;
    if (data_->loaded) channel->start();
    channels.push_back(channel);
    return channel;
}

struct Sounds::Stop : Keepable {
    explicit Stop(ChannelPtr stopped) : channel(std::move(stopped)) {}
    void left() override { channel->stop(); }
    ChannelPtr channel;
};

ChannelPtr Sound::play(Scope& scope, double from, int times, double volume) {
    ChannelPtr channel = play(from, times, volume);
    if (channel && times == endless) sounds_.stops_.add(scope, std::make_shared<Sounds::Stop>(channel));
    return channel;
}

// All of them.

Sounds::Sounds(Files& files, Device device)
    : files_(files), device_(device == Device::real ? openMixer() : nullptr) {}

Sounds::~Sounds() {
    for (const ChannelPtr& channel : std::exchange(channels_, {})) channel->stop();
}

SoundPtr Sounds::sound(Folder folder, std::string path) {
    return std::make_shared<Sound>(*this, folder, std::move(path));
}

void Sounds::cutAll() {
    for (const ChannelPtr& channel : channels_)
        if (channel->playing())
            channel->end(channel->passes_ == endless ? Channel::State::over : Channel::State::cut);
}

void Sounds::rest() {
    stops_.visit([](Stop& stop) {
        if (stop.channel->playing()) stop.channel->end(Channel::State::resting);
    });
}

void Sounds::wake() {
    for (const ChannelPtr& channel : channels_) {
        if (channel->state_ != Channel::State::resting) continue;
        channel->device_ = device_.get();
        channel->position_ = channel->from_;
        channel->state_ = Channel::State::waiting;
    }
}

std::vector<std::pair<std::string, ChannelPtr>> Sounds::playing() const {
    std::vector<std::pair<std::string, ChannelPtr>> found;
    for (const ChannelPtr& channel : channels_)
        if (channel->playing()) found.emplace_back(channel->data_->path, channel);
    return found;
}

void Sounds::advance(double seconds) {
    using State = Channel::State;
    // First all move, then their ends are told: what a listener cuts waits for the next round.
    std::vector<ChannelPtr> over;
    for (const ChannelPtr& channel : channels_) {
        if (channel->state_ == State::playing)
            channel->advance(seconds * 1000);
        else if (channel->state_ == State::waiting && channel->data_->loaded)
            channel->start();
        else if (channel->state_ == State::cut || (channel->playing() && !channel->data_->read.busy()))
            channel->state_ = State::over;
        if (channel->state_ == State::over) over.push_back(channel);
    }
    std::erase_if(channels_, [](const ChannelPtr& channel) { return channel->state_ == State::over; });
    stops_.visit([](Stop& stop) {
        if (!stop.channel->playing()) stop.letGo();
    });

    for (const ChannelPtr& channel : over) {
        if (channel->passes_ != endless) channel->ended.tell(*channel);
        channel->ended.dropAll();
    }
}

}  // namespace engine
