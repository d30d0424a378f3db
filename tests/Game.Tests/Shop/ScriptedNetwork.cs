/*
 * Plays the advertising network so that a test decides when an ad ends, breaks or pays. Load
 * answers within the call, Show moves the loaded ad to OnScreen, and it stays there until Close or
 * Break takes it away. The game hears of these steps through the events and needs to have
 * subscribed before it loads or shows, because ads are stored in the course of raising them.
 */
using Zarnock.Engine;
using Zarnock.Game.Services;

namespace Zarnock.Game.Tests.Shop;

/// <summary>Has an advertisement whenever it is asked for one, and keeps it on the screen until the test ends it.</summary>
sealed class ScriptedNetwork : IMediationSdk
{
    readonly Dictionary<AdFormat, AdInfo> m_loaded = [];

    public event Action? Initialized;
    public event Action<AdInfo>? Loaded, Displayed, Rewarded, Hidden, RevenuePaid;
    public event Action<AdInfo, AdErrorInfo>? LoadFailed, DisplayFailed;
    public event Action<AdInfo>? Clicked { add { } remove { } }
    public event Action<AdInfo, string>? ReviewCreativeIdGenerated { add { } remove { } }

    public bool IsInitialized { get; private set; }
    public Rect BannerLayout => default;
    public bool IsEmpty { get; set; }
    public bool IsBannerShown { get; private set; }
    public List<AdFormat> Loads { get; } = [];
    public AdInfo? OnScreen { get; private set; }

    /// <summary>
    /// The reward comes before the hiding, and only for a rewarded ad that was watched. The screen
    /// is cleared first, so a handler can show the next ad at once.
    /// </summary>
    public void Close(bool isWatched = true)
    {
        var ad = Take();
        if (isWatched && ad.Format == AdFormat.Rewarded) Rewarded?.Invoke(ad);
        Hidden?.Invoke(ad);
    }

    public void Break() => DisplayFailed?.Invoke(Take(), new(AdErrorCode.AdDisplayFailed));

    public void Pay(AdFormat format, double revenue) => RevenuePaid?.Invoke(new(format, "unit", Revenue: revenue));

    public void InitializeSdk(string sdkKey, string userId, IReadOnlyList<string>? adUnitIds)
    {
        IsInitialized = true;
        Initialized?.Invoke();
    }

    public void Load(AdFormat format, string adUnitId)
    {
        // Loads that are refused count as well.
        Loads.Add(format);
        if (IsEmpty) LoadFailed?.Invoke(new(format, adUnitId), new(AdErrorCode.NoFill));
        else Loaded?.Invoke(m_loaded[format] = new(format, adUnitId));
    }

    /// <summary>
    /// Showing uses the ad up: IsReady is false until the format is loaded again. An ad must have
    /// been loaded beforehand.
    /// </summary>
    public void Show(AdFormat format, string placement)
    {
        m_loaded.Remove(format, out var ad);
        Displayed?.Invoke(OnScreen = ad!);
    }

    public bool IsReady(AdFormat format) => m_loaded.ContainsKey(format);
    public void CreateBanner(string adUnitId, BannerOptions options) => Load(AdFormat.Banner, adUnitId);
    public void SetBannerShown(bool isShown) => IsBannerShown = isShown;
    public void SetExtraParameter(string name, string value) { }
    public void SetConsent(bool hasUserConsent, bool doNotSell) { }
    public void SetBannerPlacement(string placement) { }
    public void ShowMediationDebugger() { }

    AdInfo Take()
    {
        var ad = OnScreen ?? throw new InvalidOperationException("No advertisement is on the screen.");
        OnScreen = null;
        return ad;
    }
}
