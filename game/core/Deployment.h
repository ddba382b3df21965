// The ids, addresses and secrets of one deployment. None is in the repository: they are read from `deployment.json` in
// the asset folder, and are empty without it. Whatever needs an empty one stays switched off.
#pragma once

#include "engine/object/Engine.h"
#include "records/Record.h"

namespace game {

class Deployment final : public System {
public:
    Deployment();

    std::string PLAYFAB_TITLEID_DEV, PLAYFAB_TITLEID_LIVE;  // of a hosted backend
    std::string PHOTON_APPID_DEV, PHOTON_APPID_LIVE;        // of the service for online rooms
    std::string pushApplicationId;
    std::string adServiceKey, rewardedAdUnit = "rewarded", interstitialAdUnit = "interstitial";
    std::string hubAddress, hubAccessToken;

    // For Device::OpenInBrowser, which takes https only.
    std::string storePageAddress;  // where the game is updated
    std::string VANT_WEB_SITE_LINK, VANT_PRIVACY_POLICY_LINK;
    std::string VANT_PLAY_STORE_LINK, VANT_APP_STORE_LINK, VANT_STEAM_STORE_LINK;
    std::string VANT_FACEBOOK_LINK, VANT_INSTAGRAM_LINK, VANT_TWITTER_LINK, VANT_DISCORD_LINK, VANT_YOUTUBE_LINK;

    FIELDS(Deployment, PLAYFAB_TITLEID_DEV, PLAYFAB_TITLEID_LIVE, PHOTON_APPID_DEV, PHOTON_APPID_LIVE,
           pushApplicationId, adServiceKey, rewardedAdUnit, interstitialAdUnit, hubAddress, hubAccessToken,
           storePageAddress, VANT_WEB_SITE_LINK, VANT_PRIVACY_POLICY_LINK, VANT_PLAY_STORE_LINK, VANT_APP_STORE_LINK,
           VANT_STEAM_STORE_LINK, VANT_FACEBOOK_LINK, VANT_INSTAGRAM_LINK, VANT_TWITTER_LINK, VANT_DISCORD_LINK,
           VANT_YOUTUBE_LINK)
};

}  // namespace game
