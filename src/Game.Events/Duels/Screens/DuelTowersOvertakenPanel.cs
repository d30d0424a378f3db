/*
 * Interrupts a duel that the opponent has won and lets the player stay or leave. ShowPanel fills
 * in the opponent's name and icon from the current bundle and subscribes to both buttons each time
 * it is shown. Staying only hides the panel, so the level goes on.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Play.Exit;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Duels;

/// <summary>Says that the opponent has been quicker. The player may still read the quote to its end.</summary>
public sealed class DuelTowersOvertakenPanel : UIPanelAnimated, IGameplayPauseElement, IExplanation
{
    [Wired] internal UIButtonWidget m_leaveButton = null!, m_stayButton = null!;
    [Wired] internal Glyphora m_titleText = null!;
    [Wired] internal DuelTowersAuthorIconWidget m_iconWidget = null!;

    [Inject] DuelTowersEventBundleProvider Bundles { get; set; } = null!;
    [Inject] ILevelExitProcessor LevelExit { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        ArrivalGuard.PutOver(Node);
        base.ShowPanel(showInstant);
        // Without a current bundle the name is left empty, and the panel is shown all the same.
        m_titleText.SetText(Terms.Translate("duel.quicker", Bundles.GetCurrentEventBundle() is { } tower ? Terms.Translate(tower.AuthorNameKey) : ""));
        m_iconWidget.Initialize(Bundles.GetCurrentBundleIconId());
        Subscribe(m_stayButton.EventButtonClick, _ => InvokeHidePanel());
        Subscribe(m_leaveButton.EventButtonClick, _ =>
        {
            // Hidden before the exit begins, so that it does not lie over what the exit brings up.
            // The exit runs on its own and is not awaited here.
            InvokeHidePanel();
            LevelExit.ExitLevel().Forget();
        });
    }
}
