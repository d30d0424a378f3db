using System.Numerics;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;
using Zarnock.Player;
using Zarnock.Testing;

namespace Zarnock.EndToEnd.Tests;

/// <summary>What the shipped settings leave off, met by a player for whom it is on.</summary>
public sealed class LeftOffTests : IDisposable
{
    readonly TestFolder m_folder = new();

    public void Dispose() => m_folder.Dispose();

    [Fact]
    public void A_banner_lifts_the_menu_and_leaves_with_the_notices()
    {
        using var game = PlayedGame.AtLevel(8, m_folder.Path, features: ["town_notices", "banner_start_level_number", "banner_start_time"]);
        Assert.Equal(0, Foot());
        game.Container.Resolve<AdsConfig>().BannesStartTime = 0;
        game.Container.Resolve<IAdsModule>().BannerAdsModule.DisplayBanner();
        game.Wait(2);
        Assert.InRange(game.Container.Resolve<IAds>().BannerLayout.YMax, 10, Foot() + 0.5f);

        game.Container.Resolve<NoAdsProcessor>().Grant();
        game.Wait(2);
        Assert.Equal(0, Foot());
        Assert.Empty(game.Errors);

        static float Foot()
        {
            Span<Vector3> corners = stackalloc Vector3[4];
            PlayedGame.Find<MenuFooterWidget>()!.Rect.GetWorldCorners(corners);
            return UiScreen.ToScreen(corners[0]).Y;
        }
    }

    [Fact]
    public void A_notice_may_come_inside_a_level_which_then_goes_on()
    {
        using var game = new PlayedGame(m_folder.Path, features: ["town_notices"]);
        GameSettings.Get<AdsConfig>().SetJsonToConfig("interstitial_data_version2", """
            {
              "interstitial_limit_day": 1, "interstitial_limit_session": 1, "global_interstitial_ad_cooldown": { "id": "global", "cooldown": 0 },
              "in_level_interstitial_cooldown_list": [{ "id": "inside", "trigger": { "show_placement": "InsideLevel" } }]
            }
            """);
        game.WaitForMenu();
        game.StartLevel();
        var notices = game.Container.Resolve<NoAdsStorageModel>().Data;
        for (var step = 0; step < 20 && notices.InterstitialShowCount == 0; step++)
        {
            if (game.ScreenName == "level") game.TapRightLetter();
            else game.Press(Engine.Input.Key.Escape);
            game.Wait(1);
        }
        Assert.Equal(1, notices.InterstitialShowCount);
        game.WaitForScreen("level");
        game.SolveLevel();
        Assert.Empty(game.Errors);
    }
}
