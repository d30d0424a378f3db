/*
 * Keeps the button in step with the event's content: one subscription swaps the loading sign for
 * the reel, refreshes the continue sign and sets the reel going.
 */
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>The event's button in the menu, with a small reel in it.</summary>
public sealed class QuoteChoiceEventEnterButtonWidget : FetchedEventEnterButtonWidget<QuoteChoiceContentLoader>
{
    [Wired] internal QuoteChoiceEnterButtonSpinElement m_spinElement = null!;

    /// <summary>The second is seen while a level is saved half way.</summary>
    [Wired] internal Node m_loadingState = null!, m_continueRoot = null!;

    [Inject] QuoteChoiceRemoteEventLevelsLoader Levels { get; set; } = null!;
    [Inject] SaveLevelsController Saves { get; set; } = null!;

    public override void Initialize(string eventName, string eventId)
    {
        base.Initialize(eventName, eventId);
        // Subscribed before the content is asked for, so the present state is shown at once and no
        // change is missed.
        LifeTimeDisposables.Add(Content.IsContentLoadedReactiveProperty.Subscribe(OnContentStatusChanged));
        if (!IsContentLoaded) Content.TryLoadContent();
    }

    void OnContentStatusChanged(bool isLoaded)
    {
        (m_loadingState.ActiveSelf, m_spinElement.Node.ActiveSelf) = (!isLoaded, isLoaded);
        // Needs both a drawn level and a save of it; without a drawn level the sign is hidden.
        m_continueRoot.ActiveSelf = Levels.GetLevelData() is { } level && Saves.GetSaveLevelData(level.GetLevelId()) is not null;
        if (isLoaded) m_spinElement.RepeatSpin(withStartDelay: true);
    }
}
