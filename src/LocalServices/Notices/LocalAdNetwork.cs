/*
 * Plays the part of an ad network with panels of the game's own. Load puts a notice for a format
 * into m_loaded, and Show takes it out and hands it to Play, which opens the panel, waits until it
 * is gone and raises the events on the way. Banners stay loaded and are switched by SetBannerShown
 * instead. Both kinds draw their shop from one stored turn.
 */
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.LocalServices;

/// <summary>In place of advertisements: the notices of the harbour town's own shops, one after another. They earn nothing and learn nothing.</summary>
public sealed class LocalAdNetwork(UIManager uiManager, TownNoticesConfig config, IRaycastBlockerService blocker) : IMediationSdk
{
    const string NetworkName = "Harbour notices", TurnKey = "town_notice_turn";

    /// <summary>
    /// At most one notice is at hand per format; loading again replaces it.
    /// </summary>
    readonly Dictionary<AdFormat, AdInfo> m_loaded = [];
    BannerPosition m_bannerPosition;
    string m_bannerPlacement = "";
    bool m_isShowing, m_isBannerShown;

    public event Action? Initialized;
    public event Action<AdInfo>? Loaded, Displayed, Rewarded, Hidden, RevenuePaid;
    public event Action<AdInfo, AdErrorInfo>? LoadFailed, DisplayFailed;

    // A notice leads nowhere, and there is nobody to complain to.
    public event Action<AdInfo>? Clicked { add { } remove { } }
    public event Action<AdInfo, string>? ReviewCreativeIdGenerated { add { } remove { } }

    public bool IsInitialized { get; private set; }
    public Rect BannerLayout => uiManager.TryGetPanel<NoticeStrip>()?.ScreenRect ?? default;

    public void InitializeSdk(string sdkKey, string userId, IReadOnlyList<string>? adUnitIds) => Answers.Later(() =>
    {
        IsInitialized = true;
        Initialized?.Invoke();
    });

    public void SetExtraParameter(string name, string value) { }
    public void SetConsent(bool hasUserConsent, bool doNotSell) { }

    public void Load(AdFormat format, string adUnitId) => Answers.Later(() =>
    {
        var ad = new AdInfo(format, adUnitId, NetworkName) { RevenuePrecision = "exact" };
        // Permission is read when the callback runs, not when Load is called.
        if (config.AreAdsAllowed) Loaded?.Invoke(m_loaded[format] = ad);
        else LoadFailed?.Invoke(ad, new(AdErrorCode.NoFill));
    });

    public bool IsReady(AdFormat format) => m_loaded.ContainsKey(format);

    public void Show(AdFormat format, string placement)
    {
        // The order matters: while a notice is showing, Remove isn't reached and the loaded one is
        // kept. Otherwise it is used up here, so the next Show needs another Load.
        if (m_isShowing || !m_loaded.Remove(format, out var loaded))
        {
            // Chosen before the callback, because m_isShowing may have changed by the time that
            // runs.
            var error = new AdErrorInfo(m_isShowing ? AdErrorCode.AdAlreadyShowing : AdErrorCode.AdNotReady);
            Answers.Later(() => DisplayFailed?.Invoke(new(format, "", NetworkName), error));
            return;
        }
        Play(loaded with { Placement = placement, CreativeIdentifier = TakeNextShop() }).Forget();
    }

    public void CreateBanner(string adUnitId, BannerOptions options)
    {
        m_bannerPosition = options.Position;
        Load(AdFormat.Banner, adUnitId);
    }

    public void SetBannerPlacement(string placement) => m_bannerPlacement = placement;

    public void SetBannerShown(bool isShown)
    {
        // A request to show before the banner is loaded is dropped and leaves m_isBannerShown
        // false, so the same call works once it is loaded.
        if (isShown == m_isBannerShown || !m_loaded.TryGetValue(AdFormat.Banner, out var loaded)) return;
        m_isBannerShown = isShown;
        if (!isShown)
        {
            uiManager.HidePanel(LocalPanels.IdOf(typeof(NoticeStrip)));
            return;
        }
        // The entry stays in m_loaded, so the banner can be hidden and shown again without
        // loading. Each showing takes the next shop and reports revenue anew.
        var ad = loaded with { Placement = m_bannerPlacement, CreativeIdentifier = TakeNextShop() };
        uiManager.ShowPanel(new NoticeStripTemplate(), new NoticeStripData(ad.CreativeIdentifier, m_bannerPosition));
        Answers.Later(() => RevenuePaid?.Invoke(ad));
    }

    public void ShowMediationDebugger() => Log.Info($"{NetworkName}: {config.Board.Shops.Length} shops; at hand: {string.Join(", ", m_loaded.Keys)}");

    async Task Play(AdInfo ad)
    {
        // Set before the first await, so that a second Show is refused even while the panel is
        // still on its way.
        m_isShowing = true;
        var notice = new NoticeData(ad.CreativeIdentifier, ad.Format == AdFormat.Rewarded ? config.Board.ReadingSeconds : null);
        var showing = uiManager.ShowPanel(new NoticeTemplate(), notice);
        // Whoever asked counts on the screen being taken from now on: a popup that is left meanwhile would be rewarded when it is gone.
        await blocker.BlockDuring(Arrive());
        // Arrive also ends when the command completes without a panel. The flag must be cleared on
        // this path too, or every later Show would be refused.
        if (showing.Panel is not { } panel)
        {
            m_isShowing = false;
            DisplayFailed?.Invoke(ad, new(AdErrorCode.AdDisplayFailed));
            return;
        }
        Displayed?.Invoke(ad);
        RevenuePaid?.Invoke(ad);
        // What it has earned is given when it is gone, so that the player sees it arrive.
        await Wait.Until(() => panel.IsDestroyed);
        // Cleared before the events, so that a handler of Rewarded or Hidden can show the next
        // notice at once. IsRead is set by the panel after the reading time, so leaving early
        // raises Hidden alone.
        m_isShowing = false;
        if (notice.IsRead) Rewarded?.Invoke(ad);
        Hidden?.Invoke(ad);

        async Task Arrive()
        {
            await Wait.NextFrame();
            await Wait.Until(() => showing.Panel is not null || showing.IsCompleted);
        }
    }

    /// <summary>They take turns across all starts of the game.</summary>
    string TakeNextShop()
    {
        // The stored turn is wrapped on reading, which also keeps it in range if the number of
        // shops changes: with 5 shops, a stored 5 gives 0 and a stored 7 gives 2.
        var turn = Math.Abs(Preferences.GetInt(TurnKey) % config.Board.Shops.Length);
        Preferences.SetInt(TurnKey, turn + 1);
        return config.Board.Shops[turn];
    }
}
