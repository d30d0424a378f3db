using Zarnock.Engine;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Flow;

/// <summary>A popup that may come after a defeat. Whoever has one binds it.</summary>
/// <param name="Panel">A <see cref="BaseLosePopup"/>.</param>
public sealed record RevivePanelAsset(RevivePopupType RevivePopupType, Type Panel, LoseProgressPopupCondition? PopupCondition = null)
{
    public RevivePanelAnalytics Analytics { get; init; } = new();
}

/// <summary>As what advertisements know the answers to a popup.</summary>
public sealed record RevivePanelAnalytics(
    string ReviveAnalyticsPlacement = MultistageReviveController.RewardedRevivePlacement,
    EInterstitialShowPlacement InterRestartFromResultPlacement = EInterstitialShowPlacement.FailRestartLevel,
    EInterstitialShowPlacement InterExitToMenuPlacement = EInterstitialShowPlacement.FailExitLevel);

public sealed class ReviveLocalConfig(List<RevivePanelAsset> revivePanelAssets)
{
    public Color ReviveFadeColor { get; } = Kit.Ink.WithAlpha(0.62f);

    /// <summary>The popups that are due, in the order in which they come.</summary>
    public List<RevivePanelAsset> GetQueue(ReviveRemoteData settings)
    {
        var due = revivePanelAssets.Where(static asset => asset.PopupCondition?.CheckPopupCanShowed() != false).OrderBy(OrderOf).ToLookup(asset => OrderOf(asset) >= 0);
        return [.. due[true].Take(settings.PopupsLimit), .. due[false]];

        int OrderOf(RevivePanelAsset asset) => settings.PopupSettings?.FirstOrDefault(popup => popup.PopupType == asset.RevivePopupType)?.Order ?? int.MaxValue;
    }
}

/// <summary>Nobody is hurried who has lately turned the countdown down again and again, or who has more to lose than a life.</summary>
public sealed class ReviveWithTimerCondition(GameModel gameModel, ReviveRemoteConfig remoteConfig, RemoveLetterAfterRestartDataProvider provider) : LoseProgressPopupCondition
{
    public override bool CheckPopupCanShowed() =>
        IsCooldownCompleted(gameModel, remoteConfig) && LevelDataProvider.CurrentData is { } level && !provider.IsNeedRemoveCharactersOnLevel(level);

    internal static bool IsCooldownCompleted(GameModel gameModel, ReviveRemoteConfig remoteConfig) =>
        (GameHost.Current.Time.LocalNow - TimeExtensions.GetDateTimeFromTimestamp(gameModel.Data.ReviveTimerDeclineTimestamp)).TotalMinutes
        >= remoteConfig.ReviveRemoteData.SkipTimerDurationMinutes;
}
