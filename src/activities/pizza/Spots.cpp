#include "activities/pizza/Spots.h"

#include <array>

#include "activities/common/Placing.h"

namespace game::pizza {

namespace {

constexpr auto SQUARE = [] {
    std::array<Point, 36> grid;
    for (unsigned row = 0; row < 6; ++row)
        for (unsigned column = 0; column < 6; ++column)
            grid[6 * row + column] = {130 + 60.0 * column, 125 + 60.0 * row};
    return grid;
}();
constexpr Point HEART[] = {{147.2, 150.342}, {213.2, 161.942}, {423.2, 213.8},   {104.6, 185.776},
                           {282.8, 410.271}, {269, 216.483},   {473, 248.553},   {480.2, 186.459},
                           {167.6, 215.071}, {220.4, 225.988}, {276.8, 277.165}, {434, 148.882},
                           {387.2, 240.318}, {218, 359.682},   {264.2, 341.941}, {340.4, 209.565},
                           {437.6, 286.671}, {351.8, 348.765}, {157.4, 264.153}, {384.2, 170.624},
                           {221.6, 291.4},   {394.4, 309.824}, {329.6, 272.977}, {306.2, 376.011},
                           {106.4, 251.777}, {158.6, 309.777}, {313.4, 336.389}};
constexpr Point ROUND[] = {
    {458.2, 315.376}, {194.2, 134.553}, {250, 118.176}, {311.8, 119.541}, {370.6, 129.776}, {107.2, 295.588},
    {151.6, 180.224}, {190, 185},       {250, 185},     {309.4, 180.224}, {370, 185},       {430, 185},
    {122.8, 227.941}, {190, 245},       {250, 245},     {310, 245},       {370, 245},       {430, 245},
    {136.6, 295.447}, {197.8, 304.318}, {250, 305},     {310, 305},       {370, 305},       {430, 305},
    {130.6, 359.541}, {190, 365},       {250, 365},     {310, 365},       {370, 365},       {425.8, 368.412},
    {275.2, 447.518}, {185.8, 417.494}, {250, 425},     {310, 425},       {377.8, 410.671}, {459.4, 253.729}};
constexpr Point FLOWER[] = {
    {163.6, 277.165}, {172.6, 163.894}, {290.2, 129.094}, {199, 186.365}, {256, 186.365},   {310, 185},
    {376, 191.824},   {406.6, 165.212}, {190, 245},       {250, 245},     {310, 245},       {370, 245},
    {462.4, 279.118}, {115, 284.529},   {190, 305},       {250, 305},     {310, 305},       {370, 305},
    {196, 369.094},   {250, 365},       {310, 365},       {370, 365},     {404.2, 395.706}, {172, 399.753},
    {415.6, 273.518}, {284.2, 451.612}, {285.4, 416.812}};
constexpr std::array<std::span<const Point>, DOUGHS> SAUCE = {SQUARE, HEART, ROUND, FLOWER};

constexpr double LEAST_COVER = 0.35;  // of the topping's own box

}  // namespace

std::span<const Point> SauceOf(unsigned dough) { return SAUCE.at(dough - 1); }

Spot* SpotFor(std::span<Spot> spots, const Rect& dropped, bool isCheese) {
    Spot* chosen = nullptr;
    double best = LEAST_COVER * Area(dropped);
    for (Spot& spot : spots) {
        const double covered = SharedArea(spot.box, dropped);
        if ((isCheese ? spot.hasCheese : spot.hasTopping) || covered <= best) continue;
        chosen = &spot;
        best = covered;
    }
    return chosen;
}

}  // namespace game::pizza
