/*
 * Teaches the player to hit a block. The condition asks for at least one pickaxe; the stage then
 * runs a coroutine that waits until the field is ready, darkens the rest of the screen and points
 * at a block. The first hit completes the stage, while a closed panel or Escape makes the tutorial
 * exit. What ShowFade sets up is undone by the actions it registers with OnLeave.
 */
using System.Collections;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Input;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Flow;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.Excavation;

public sealed class WordsExcavationHasCurrencyTutorialCondition : TutorialCondition
{
    [Inject] readonly WordsExcavationDataModel m_model = null!;

    public override bool IsConditionHandled => m_model.CurrencyCount > 0;
}

/// <summary>Leaves only the grid and the pickaxes in the light, until the first block is hit. The hand shows one that is worth it.</summary>
public sealed class WordsExcavationFadeFieldTutorialStage : TutorialStage
{
    const string FadeId = "Fade";

    [Wired] internal TutorialFadeWidget m_fadeWidget = null!;
    [Wired] internal TutorialHandController m_hand = null!;

    public override void Handle(Container container, TutorialManager tutorialManager)
    {
        // Without the event panel there is nothing to light, so the stage completes at once and
        // doesn't hold up the stages after it.
        if (container.Resolve<UIManager>().TryGetPanel<WordsExcavationEventPanel>() is not { } panel)
        {
            WordsExcavationLogger.Crash("Can't find words excavation event panel for tutorial");
            Complete();
            return;
        }
        Run(Steps(container, panel));
    }

    internal override void Wire(TutorialWidgets widgets) => (m_fadeWidget, m_hand) = (widgets.Fade, widgets.Hand);

    /// <summary>The event may end in the middle of it. Who can't pay for a hit gets out by Escape.</summary>
    IEnumerator Steps(Container container, WordsExcavationEventPanel panel)
    {
        var isLit = false;
        // The "or" belongs to the pattern, so the panel must exist, be in one of the two states,
        // and not have been left by Escape. Escape counts only once the field is lit.
        while (Exists(panel) && panel.State is PanelState.Showing or PanelState.Show && !(isLit && InputState.Current.WentDown(Key.Escape)))
        {
            // Checked anew in each frame until both flags are true; isLit then keeps ShowFade from
            // running twice.
            if (!isLit && panel.FirstFieldController.IsFieldInitialized.CurrentValue && panel.IsTutorialShown.CurrentValue)
            {
                isLit = true;
                ShowFade(container, panel.FirstFieldController);
            }
            yield return null;
        }
        // The stroke that ends the lesson must not close what lies below it, too.
        yield return null;
        ForceExitTutorial();
    }

    void ShowFade(Container container, WordsExcavationFieldController field)
    {
        if (container.Resolve<ICountersContainer>().TryGetCounter<WordsExcavationCounterPresenter>(out var counter))
            m_fadeWidget.AddHole(FadeId, counter.Rect, counter.Rect.Size + TutorialHoles.Margin);
        // Both holes carry the same id, so the single Close below is enough for them.
        m_fadeWidget.AddHole(FadeId, field.View.BackRect, field.View.BackRect.Size + TutorialHoles.Margin);
        m_fadeWidget.Show();
        OnLeave(() => m_fadeWidget.Close(FadeId));
        // Take(1) lets only the first hit complete the stage; leaving earlier disposes the
        // subscription.
        OnLeave(field.EventCellHit.Take(1).Subscribe(_ => Complete()).Dispose);

        // With no buried letter to show, the fade stays without a hand, and a hit still completes
        // the stage.
        if (field.FindBuriedLetter() is not { } cell) return;
        m_hand.PointAt(cell.Node);
        OnLeave(m_hand.Withdraw);
        PressByKeys(cell.Button);
    }
}

public sealed class WordsExcavationLessonPanel : TutorialPanel;

sealed class WordsExcavationLessonTemplate() : TutorialPanelTemplate<WordsExcavationLessonPanel>(WordsExcavationConstants.Ids.EventName)
{
    protected override IEnumerable<TutorialStage> Stages() => [new WordsExcavationFadeFieldTutorialStage(), new TutorialCompletedStage()];
}
