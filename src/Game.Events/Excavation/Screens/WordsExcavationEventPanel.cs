/*
 * Starts the widgets of the digging screen when it is shown, stops them when it is hidden, and
 * hands out the grids, the goals and the close button. After the widgets are initialized it asks
 * for the tutorial; once that reports back, the flag turns true and an offer may open.
 */
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Excavation;

/// <summary>The screen on which the digging is done. Its presenter fills the grids.</summary>
public sealed class WordsExcavationEventPanel : UIPanelAnimated
{
    [Wired] internal UIButtonWidget m_closePanelButton = null!, m_infoPopupButton = null!;
    [Wired] internal WordsExcavationFieldController m_firstField = null!, m_secondField = null!;
    [Wired] internal WordsExcavationGoalsController m_goals = null!;
    [Wired] internal EventTimerWidget m_timer = null!;
    /// <summary>
    /// Initialized on each showing and disposed on each hiding, in list order. The two grids are
    /// not among them, as they are initialized stage by stage.
    /// </summary>
    internal UIWidget[] m_widgets = [];

    readonly ReactiveProperty<bool> m_isTutorialShown = new();

    [Inject] WordsExcavationInfoPanelPresenter Info { get; set; } = null!;
    [Inject] WordsExcavationLifetimeController Lifetime { get; set; } = null!;
    [Inject] WordsExcavationOfferController Offer { get; set; } = null!;
    [Inject] WordsExcavationOfferUiFlowController OfferFlow { get; set; } = null!;
    [Inject] TutorialManager Tutorials { get; set; } = null!;

    public WordsExcavationFieldController FirstFieldController => m_firstField;
    public WordsExcavationFieldController SecondFieldController => m_secondField;
    public WordsExcavationGoalsController GoalsController => m_goals;
    public Observable<Unit> EventCloseButtonClick => m_closePanelButton.EventButtonClick;

    /// <summary>The rules were read, or need not be.</summary>
    public ReadOnlyReactiveProperty<bool> IsTutorialShown => m_isTutorialShown;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        if (Lifetime.ActiveEventStorageData is { } run) m_timer.Initialize(run);
        foreach (var widget in m_widgets) widget.Initialize();
        // Without a callback, so reading the rules again neither sets the flag nor brings up an
        // offer.
        Subscribe(m_infoPopupButton.EventButtonClick, _ => Info.ShowTutorial(forceShow: true, onCompleted: null));
        Info.ShowTutorial(forceShow: false, OnTutorialShown);
    }

    /// <summary>
    /// Looked up on every tick, because blocks vanish as they are dug and the grids take turns.
    /// When neither grid has a block, there is no default button.
    /// </summary>
    public override void Tick() => m_defaultButton = (m_firstField.FindBlock() ?? m_secondField.FindBlock())?.Button;

    public override void HidePanel(bool hideInstant)
    {
        Info.HideTutorial();
        OfferFlow.CancelShowingOfferPopup();
        foreach (var widget in m_widgets) widget.Dispose();
        base.HidePanel(hideInstant);
    }

    void OnTutorialShown()
    {
        // The report may come when the panel is already on its way out; then neither the flag nor
        // the offer should follow.
        if (State is not (PanelState.Showing or PanelState.Show)) return;
        m_isTutorialShown.Value = true;
        // The offer gives way while another tutorial still has to be shown.
        if (!Tutorials.HasTutorialsToShow) Offer.TryAutoShowOffer();
    }
}
