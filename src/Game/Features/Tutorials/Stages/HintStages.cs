/*
 * Holds the pieces of the lesson about hints: the condition that admits it, a stage that lights
 * the hint button and its counter, one that waits for the press, and one that shows or removes
 * words through a fading widget. The stages share no fields; what one leaves on the screen,
 * another instance with its flag turned off takes away. The lighting and the words complete at
 * once, and only the click stage waits for the player.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>The player has come through the guided start, and has a hint to try.</summary>
public sealed class GameplayTutorialHintsCondition : TutorialCondition
{
    /// <summary>
    /// The answer is worked out from these four at each read and stops at the first that fails.
    /// With HintCount 0, for example, the finish flag and the provider are not asked.
    /// </summary>
    [Inject] readonly GameplayTutorialConfig m_config = null!;
    [Inject] readonly HintStorageModel m_hintStorageModel = null!;
    [Inject] readonly GameplayTutorialDataModel m_dataModel = null!;
    [Inject] readonly ITutorialProvider m_tutorialProvider = null!;

    // Where the lamp is hidden, the lesson would wait for ever.
    public override bool IsConditionHandled =>
        m_config.RemoteData.IsEnabled && m_hintStorageModel.Data.HintCount > 0 && m_dataModel.Data.IsTutorialFinishShown && !m_tutorialProvider.NeedToStartTutorial();
}

/// <summary>Lights the hints and points at them. On a screen without any the lesson ends, and may come again.</summary>
public sealed class GameplayTutorialFadeHintStage : OverlayTutorialStage
{
    /// <summary>
    /// Opening and closing must use the same name, or the holes would outlast the lesson.
    /// </summary>
    const string FadeName = "hint_fade";

    [Wired] internal TutorialHandController m_handController = null!;
    internal Sprite? m_fadeSprite = Resources.Load<Sprite>("dot"), m_counterSprite = Resources.Load<Sprite>("dot");

    internal override void Wire(TutorialWidgets widgets)
    {
        base.Wire(widgets);
        // Only fills the gap: a hand assigned earlier stays.
        m_handController ??= widgets.Hand;
    }

    protected override void Begin()
    {
        // Hiding does not look for the hints, so it also works on a screen where they are gone.
        if (!m_isShow)
        {
            m_fadeWidget.Close(FadeName);
            m_handController.Withdraw();
        }
        else if (Scene.FindFirst<HintController>() is { } hints)
        {
            // The holes are larger than what they show by 1.35 each way: 80 by 80 becomes 108 by
            // 108. The counter has a hole of its own, in the same group.
            m_fadeWidget.AddHole(FadeName, hints.ButtonRect, hints.ButtonRect.Size * 1.35f, m_fadeSprite);
            m_fadeWidget.AddHole(FadeName, hints.CounterRoot, hints.CounterRoot.Size * 1.35f, m_counterSprite);
            m_fadeWidget.Show();
            m_handController.PointAt(hints.ButtonRect.Node, shift: TutorialHandController.BelowLetter);
        }
        else
        {
            // Ends the whole lesson, and returns so that Complete is not called after it.
            ForceExitTutorial();
            return;
        }
        Complete();
    }
}

/// <summary>Waits until the hints are pressed.</summary>
public sealed class GameplayTutorialHintClickStage : TutorialStage
{
    public override void Handle(Container container, TutorialManager tutorialManager)
    {
        // What the signal carries is ignored: the first change of the hint status ends the step.
        Listen<HintStatusChangedSignal>(container, _ => Complete());
        // Without a hint on the screen this passes null, and the step still listens for the
        // signal.
        PressByKeys(Scene.FindFirst<BaseHintBehaviour>()?.m_openButton.m_targetButton);
    }
}

/// <summary>Shows words that stay while other steps are taken, or takes them away.</summary>
public sealed class GameplayTutorialShowTextStage : InstantTutorialStage
{
    /// <summary>
    /// True shows the words, false disposes the widget; the term is not read then.
    /// </summary>
    internal bool m_activate = true;
    [Wired] internal GameplayTutorialTextWidget m_textWidget = null!;
    [Wired] internal Glyphora m_text = null!;
    internal string m_textLocalizationKey = "";

    protected override void Apply()
    {
        if (!m_activate)
        {
            m_textWidget.Dispose();
            return;
        }
        // Comes before Initialize, so the fade begins with the new words already in place.
        m_text.SetText(Terms.Translate(m_textLocalizationKey));
        m_textWidget.Initialize();
    }
}

/// <summary>
/// Fades its words in and out over one CanvasGroup, and keeps the node active only as long as there
/// is something to see.
/// </summary>
public sealed class GameplayTutorialTextWidget : UIWidget
{
    [Wired] internal CanvasGroup m_canvasGroup = null!;
    internal TweenFadeParameters m_showParameters = new TweenFadeParameters { Alpha = 1 }.Lasting(Kit.ArriveTime);
    internal TweenFadeParameters m_hideParameters = new TweenFadeParameters().Lasting(0.15f);

    protected override void InternalInitialization()
    {
        // Stops a fade-out that is under way, whose end would switch the node off again.
        Tweens.Kill(this);
        Node.ActiveSelf = true;
        m_canvasGroup.DOFade(m_showParameters).SetId(this);
    }

    protected override void InternalDeinitialization()
    {
        Tweens.Kill(this);
        // Switching off waits for the end of the fade of 0.15. The id lets the next showing find
        // this tween and stop it.
        m_canvasGroup.DOFade(m_hideParameters).SetId(this).OnComplete(() => Node.ActiveSelf = false);
    }
}
