#pragma once

/// Keys of the `globals` dictionary, by which scenes hand values on.
namespace game::GlobalVariables {

inline constexpr const char* FIREWORK_ANIMATION = "FireworkAnimation";
inline constexpr const char* GIFT_GALLERY_MODE_ENABLED = "GiftGalleryModeEnabled";          // "true", "false"
inline constexpr const char* GIFT_SCENE_POP_2_SCENES_ON_BACK = "GiftScenePop2ScensOnBack";  // "true", "false"
inline constexpr const char* IS_ADS_DISABLED_IN_GIFT_SCENE = "IsAdsDisabledInGiftScene";    // "true", "false"
inline constexpr const char* STICKERS_GIFT_MODE_ENABLED = "StickersGiftModeEnabled";        // "true", "false"
inline constexpr const char* ANIMATED_STICKERS_GIFT_MODE_ENABLED =
    "AnimatedStickersGiftModeEnabled";  // "true", "false"
inline constexpr const char* ACTIVITY_SELECTION_SCENE_AVAILABLE =
    "ActivitySelectionSceneAvailable";  // true or "true"
inline constexpr const char* ACTIVITY_SELECTION_SCENE_ID = "ActivitySelectionSceneId";
inline constexpr const char* SELECTED_ACTIVITY_ID = "SelectedActivityID";
inline constexpr const char* ACTIVITES_MAP = "ActivitiesMap";
inline constexpr const char* GAME_UTILS_LOADED = "GameUtilsLoaded";
inline constexpr const char* SPINNER_ICON = "SpinnerIcon";
inline constexpr const char* ROOMS_SELECTION_SCENE_ID = "RoomSelectionSceneId";
inline constexpr const char* CAKES_SELECTION_SCENE_ID = "CakeSelectionSceneId";
inline constexpr const char* COINS_COUNTER_MAP = "CoinsCounterMap";
inline constexpr const char* ACTIVITIES_COINS_COUNTER_ID =
    "ActivitiesCoinsCounter";  // no key: a balance's id
inline constexpr const char* COLORING_DRAW_MODE = "ColoringDrawMode";
inline constexpr const char* ROOMS_GIFT_GRANTED = "RoomsGiftGranted";

}  // namespace game::GlobalVariables
