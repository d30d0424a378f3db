/*
 * Fits the shared book panel to the card event. The widgets answer the shared code from this
 * event's own storage, controller and loader, and the template's factory methods put them in place
 * of the general ones. Build then hangs the gift mark on the finished start button.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Solitaire;

public sealed class SolitaireEventModeWidget : BookEventModeWidget<SolitaireEventController, SolitaireRemoteEventLevelsLoader>
{
    [Inject] SolitaireEventStorageModel Storage { get; set; } = null!;

    /// <summary>
    /// Holds the interstitial back at level 1 of the first event. Level 2 of that event allows it,
    /// and so does level 1 of a later one.
    /// </summary>
    protected override bool CanShowInterstitial() => !Storage.Data.IsFirstEvent || Storage.Books.Current.CurrentLevelNumber > 1;
}

public sealed class SolitaireEventModeStartButtonWidget : BaseModeStartButtonWidget
{
    [Inject] SolitaireEventController Books { get; set; } = null!;

    protected override int GetCurrentLevelNumber() => Books.GetCurrentLevelInChapter();
}

public sealed class NoSolitaireLevelsRootWidget : NoLevelsRootBaseWidget
{
    [Inject] SolitaireRemoteEventLevelsLoader Levels { get; set; } = null!;

    protected override ChainBaseRemoteLevelsLoader BaseLoader => Levels;
}

sealed class SolitaireEventPanelTemplate : BookPanelTemplate<SolitaireEventPanel>
{
    protected override Node Build(SolitaireEventPanel panel)
    {
        // The base must build first, as it creates the start button that the mark is added to.
        var root = base.Build(panel);
        // SolitaireEventPanel switches the mark on or off when it sets up its elements.
        panel.m_levelModeWidget.m_startButtonWidget.Node.Add(panel.m_giftRoot = Kit.Box(
            UiRect.Box(112, 112, -30, -16, Anchor.TopRight, Anchor.Center), Kit.Gold, Corners.Round, Kit.Icon("gift", UiRect.Box(64, 64), Color.White)));
        return root;
    }

    protected override BaseEventLevelModeWidget ModeWidget() => new SolitaireEventModeWidget();

    protected override BaseModeStartButtonWidget StartButton() => new SolitaireEventModeStartButtonWidget { m_levelMode = ELevelMode.SolitaireEvent };

    protected override NoLevelsRootBaseWidget NoLevels() => new NoSolitaireLevelsRootWidget();
}
