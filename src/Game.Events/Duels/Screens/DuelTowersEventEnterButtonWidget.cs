/*
 * Shows the event's button in the menu with the current opponent's portrait and the progress. Both
 * depend on the content: Initialize watches whether it is loaded and refreshes the view when that
 * changes. The template puts the portrait and the progress widget into the common tile.
 */
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Events.Duels;

/// <summary>The towers in the menu: who is to be beaten next, and how many duels are won.</summary>
public sealed class DuelTowersEventEnterButtonWidget : FetchedEventEnterButtonWidget<DuelTowersContentLoader>
{
    [Wired] internal DuelTowersAuthorIconWidget m_authorIconWidget = null!;

    [Inject] DuelTowersEventBundleProvider Bundles { get; set; } = null!;

    public override void Initialize(string eventName, string eventId)
    {
        base.Initialize(eventName, eventId);
        LifeTimeDisposables.Add(Content.IsContentLoadedReactiveProperty.Subscribe(_ => UpdateView()));
    }

    protected override void UpdateView()
    {
        base.UpdateView();
        // The icon id is taken from the bundle, which is there only once the content is loaded.
        if (IsContentLoaded) m_authorIconWidget.Initialize(Bundles.GetCurrentBundleIconId());
    }

    protected override void SetEventStartedView(EventStorageData data)
    {
        base.SetEventStartedView(data);
        // Set after the base call, so that this has the last word.
        m_progressWidget!.m_progressText.Node.ActiveSelf = IsContentLoaded;
    }
}

sealed class DuelTowersEnterButtonTemplate : Template<DuelTowersEventEnterButtonWidget>
{
    protected override Node Build(DuelTowersEventEnterButtonWidget widget) => EventEnterButtonTemplates.Tile(
        widget, new DuelTowersEnterProgressWidget(), (widget.m_authorIconWidget = new()).Build(UiRect.Box(84, 84, 0, -4, Anchor.Top)));
}
