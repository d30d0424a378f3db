/*
 * Decides when the player may be asked for stars, shows the question and records what came of it.
 * ShowRateUs opens RateUsRatingPanel; OnRatingApplied stores the answer and, for a real rating,
 * starts RateUsActions; OnQuestionGone counts the showing and calls back. Completed levels lower
 * the cooldown that a refusal has set. All of this state lives in RateUsDataModel and is saved
 * after each change.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Play;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Services;

public interface IRateUsModule
{
    bool IsRateUsAvailableToShow { get; }
    bool IsRateUsShowed { get; }

    /// <summary>What the last rating has led to. Ends when the player is past it.</summary>
    Task Reaction { get; }

    /// <param name="showed">Called when the question has left the screen.</param>
    void ShowRateUs(Action? showed = null);
}

/// <summary>Asks for stars after a won level: again only some levels after a refusal, only a few times, and never after a rating.</summary>
public sealed class InGameRateUsModule(SignalBus signals, RateUsDataModel model, RateUsRemoteConfig config, GamePlayConfig gamePlayConfig,
    ICompletedLevelsCountProvider completedLevels, RateUsActions actions, RateUsAnalyticsProvider analytics, UIManager uiManager)
    : IRateUsModule, IPreLoadInit
{
    Action? m_showed;

    public int Order => 0;
    public bool IsRateUsShowed => Data.IsRateUsShowed;
    /// <summary>
    /// Completed from the start, so waiting for it before any rating ends at once.
    /// </summary>
    public Task Reaction { get; private set; } = Task.CompletedTask;

    /// <summary>
    /// The first matching arm decides. With ShowCountMax at 3, a player asked twice is asked again
    /// at cooldown 0 but not at 1. The level and IsRateUsAvailable count only for the first
    /// showing.
    /// </summary>
    public bool IsRateUsAvailableToShow => Data switch
    {
        { IsRatingApplied: true } => false,
        { IsRateUsShowed: true } => Data.ShowedTimes < config.RemoteData.ShowCountMax && Data.CurrentCooldown < 1,
        { RateUsDebugData: var debug } => RateUsModule.IsRateUsAvailable
            && completedLevels.GetCompletedLevelsCount() >= (debug.UseDebugValues ? debug.DebugLevelToShow : gamePlayConfig.RateUsLevel),
    };

    RateUsData Data => model.Data;

    public void PostLoadInit()
    {
        if (RateUsModule.IsRateUsAvailable && !Data.IsRatingApplied) signals.Subscribe<LevelCompletedSignal>(OnLevelCompleted);
    }

    public void ShowRateUs(Action? showed = null)
    {
        m_showed = showed;
        // Removing before adding keeps a single subscription when this is called again before the
        // panel has gone; two would count one showing twice.
        uiManager.EventPanelHide -= OnPanelHidden;
        uiManager.EventPanelHide += OnPanelHidden;
        uiManager.ShowPanel<RateUsRatingPanel>(new RateUsRatingPanelData { EventRatingApplied = OnRatingApplied }).Completed += (_, isShown) =>
        {
            // Closed while it was coming: then nobody tells that it is gone.
            if (!isShown) OnQuestionGone();
        };
    }

    void OnLevelCompleted()
    {
        if (Data.CurrentCooldown < 1) return;
        Data.CurrentCooldown--;
        model.Save();
    }

    void OnRatingApplied(int rating)
    {
        (Data.UserInGameRating, Data.IsRatingApplied) = (rating, rating >= 1);
        // Anything below 1 is a refusal. A cooldown of 5 needs five completed levels before the
        // question is available again.
        if (rating < 1) Data.CurrentCooldown = config.RemoteData.ShowLevelsCooldown;
        model.Save();
        if (rating < 1) analytics.Send("rate_us_later");
        else
        {
            analytics.Send("rate_us_rated", ("score", rating));
            (Reaction = actions.Execute(rating)).Forget();
        }
    }

    void OnPanelHidden(AbstractUiPanel panel)
    {
        if (panel is RateUsRatingPanel) OnQuestionGone();
    }

    void OnQuestionGone()
    {
        // Unsubscribes first, so that a later hide doesn't count this showing again.
        uiManager.EventPanelHide -= OnPanelHidden;
        Data.IsRateUsShowed = true;
        Data.ShowedTimes++;
        model.Save();
        analytics.Send("rate_us_shown");
        // Called last, when the new count is already saved.
        m_showed?.Invoke();
    }
}
