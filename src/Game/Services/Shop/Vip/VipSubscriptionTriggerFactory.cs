using R3;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Timer;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Services;

/// <summary>The moments inside a level at which a pass may be offered. Each tells, as analytics know it, when it has come.</summary>
sealed class VipSubscriptionTriggerFactory(SignalBus signalBus, SaveLevelsController saveLevelsController, ILevelTimerController levelTimer, UIManager uiManager)
{
    /// <summary>One of an unknown kind never comes.</summary>
    public Observable<string> Create(VipSubscriptionOfferTriggerData data) => data.TriggerType switch
    {
        EVipSubscriptionOfferTriggerType.LevelProgressPass => signalBus.Observe<LevelEndMoveCompletedSignal>()
            .Where(move => saveLevelsController.GetSaveLevelData(move.LevelId) is { } save && data.CheckCondition((int)MathF.Round(save.Progress * 100)))
            .Select(_ => $"level_complete_{data.CountFrom}-{data.CountTo}"),
        EVipSubscriptionOfferTriggerType.MadeMistake => signalBus.Observe<LevelMistakeMadeSignal>()
            .Where(mistake => mistake.CurrentMistakesCount == data.Count)
            .Select(_ => $"mistakes_made_{data.CountFrom}"),
        EVipSubscriptionOfferTriggerType.LevelTimeSpent => CountUndisturbedSeconds()
            .Where(data.CheckCondition).Take(1)
            .Select(_ => $"level_time_{data.Count}"),
        EVipSubscriptionOfferTriggerType.InterstitialShowed => signalBus.Observe<InterstitialShowedSignal>()
            .Where(shown => shown.ShowPlacement is EInterstitialShowPlacement.InsideLevel or EInterstitialShowPlacement.InsideCompoundLevel)
            .Select(_ => "level_interstitial_show"),
        _ => Observable.Empty<string>(),
    };

    /// <summary>From 1 at the start of the level, and on with each second of it during which no popup is open.</summary>
    Observable<int> CountUndisturbedSeconds() =>
        levelTimer.CurrentLevelTimer.Where(_ => uiManager.TryGetPanel<IGameplayPauseElement>() is null).Select(static (int _, int index) => index + 1);
}
