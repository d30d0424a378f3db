using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>What the steps of a lesson share.</summary>
/// <param name="PopupPoint">Where the upper edge of the speech bubble is.</param>
sealed record TutorialWidgets(TutorialFadeWidget Fade, TutorialHandController Hand, TutorialPopupWidget Popup, UiRect PopupPoint);

/// <summary>
/// A lesson: darkness, a hand and a speech bubble, and the steps that use them. A feature derives a panel class and this template, lists the
/// steps, and has its installer call <see cref="TutorialBindings.BindTutorial"/>.
/// </summary>
/// <param name="details">What reports call the lesson.</param>
/// <param name="type">What kind of lesson reports call it.</param>
abstract class TutorialPanelTemplate<T>(string details, string type = "Feature") : Template<T> where T : TutorialPanel, new()
{
    const float FadeTime = 0.15f;

    /// <summary>How far above the foot of the screen the bubble begins: it ends above the keyboard and the hints.</summary>
    protected virtual float PopupHeight => 1110;

    protected abstract IEnumerable<TutorialStage> Stages();

    protected override Node Build(T panel)
    {
        (panel.m_layerOrder, panel.m_analyticsType, panel.m_analyticsDetails) = (Kit.PopupOrder - 1, type, details);
        var point = new Node("Popup point", rect: UiRect.Box(0, 0, 0, PopupHeight, Anchor.Bottom));
        var widgets = new TutorialWidgets(
            Template.Of<TutorialFadeWidgetTemplate>().Create(), Template.Of<TutorialHandTemplate>().Create(), Template.Of<TutorialPopupTemplate>().Create(), point.Rect!);
        var root = new Node(typeof(T).Name, rect: UiRect.Fill())
        {
            panel,
            new CanvasGroup(),
            point,
            widgets.Fade.Node,
            widgets.Popup.Node,
            Stages().Select(stage => stage.IsAttached ? stage.Node : Holding(stage)),
            widgets.Hand.Node,
        };
        panel.CollectStages();
        foreach (var stage in panel.m_stages) stage.Wire(widgets);
        foreach (var bubble in root.FindAllBelow<TutorialBubble>(inactive: true)) bubble.m_fadeWidget = widgets.Fade;
        return root.Animate(panel, new UIAnimationAlpha(FadeTime));
    }

    /// <summary>Says something, and waits until the player has read it.</summary>
    protected static TutorialStage Say(string term) => new ShowDialogTutorialStage { m_message = term, m_waitForClick = true };

    /// <summary>Gives a dialog its own bubble, which is there only while its step is.</summary>
    protected TutorialStage Saying(string term, ShowCustomDialogState stage)
    {
        var popup = stage.m_popupWidget = new TutorialPopupTemplate(term, PopupHeight).Create();
        stage.m_closeButton = popup.m_tapToContinueButton;
        Holding(stage).Add(popup.Node);
        return stage;
    }

    /// <summary>Steps whose beginning and end are reported as one.</summary>
    protected static IEnumerable<TutorialStage> Step(int number, string name, params IEnumerable<TutorialStage> stages) =>
        Step<TutorialAnalyticsState>(number, name, stages);

    protected static IEnumerable<TutorialStage> Step<TReport>(int number, string name, params IEnumerable<TutorialStage> stages)
        where TReport : TutorialAnalyticsState, new() =>
    [
        new TReport { m_stepNumber = number, m_stepName = name },
        .. stages,
        new TReport { m_stepNumber = number, m_stepName = name, m_tutorialAnalyticsStateType = ETutorialAnalyticsStateType.CompleteStep },
    ];

    /// <summary>Lights something for as long as some steps take.</summary>
    protected static IEnumerable<TutorialStage> Lighting<TFade>(params IEnumerable<TutorialStage> stages) where TFade : OverlayTutorialStage, new() =>
        [new TFade(), .. stages, new TFade { m_isShow = false }];

    static Node Holding(TutorialStage stage) => new(stage.GetType().Name, active: false, rect: UiRect.Fill()) { stage };
}
