/*
 * Shows the number of skip-its in a pill, serves as a counter for flying rewards and opens the
 * shop from its plus. Create builds and wires the nodes, and OnAwake decides whether the pill
 * shows at all. While enabled, it follows the model's count and is registered in the counters
 * container. The model holds the true count; a freeze keeps the text from following it while a
 * reward is on its way.
 */
using Halvane;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Features.Offers;

/// <summary>The player's skip-its, wherever they can be spent. Rewards fly to it, and its plus leads to the shop.</summary>
public sealed class SkipItsCounterWidget : UIWidget, ICounter, IMenuCounterWidget, IShopCounterPresenter
{
    public const float Width = 196, InfoWidth = 460;
    const int FlightLayer = 200;
    const float LiftTime = 0.5f;

    [Wired] internal UIButtonWidget m_buyButtonWidget = null!;
    [Wired] internal Glyphora m_counterSource = null!;
    [Wired] internal Node m_icon = null!, m_infoPopupRoot = null!;

    readonly ReactiveProperty<bool> m_isCounterActive = new();
    IDisposable? m_subscription;
    Canvas? m_canvas;
    SkipItPlacementType m_placement;
    /// <summary>
    /// While true, ShowCount drops what the model publishes, though SetViewValue still writes the
    /// text.
    /// </summary>
    bool m_isViewFrozen;

    public string CounterId => SkipItsConstants.CounterId;
    public Node CounterTransform => m_icon;
    public int CounterPriority { get; private init; }
    /// <summary>For the reports, where the shop was opened from. Null in the shop itself.</summary>
    public string? ShopRequestPlacement { get; set; }
    public ReadOnlyReactiveProperty<bool> IsCounterActiveReactiveProperty => m_isCounterActive;

    [Inject] ISkipItPlacementProvider Placements { get; set; } = null!;
    [Inject] SkipItDataModel Model { get; set; } = null!;
    [Inject] ICountersContainer Counters { get; set; } = null!;
    [Inject] AnalyticsProvider AnalyticsProvider { get; set; } = null!;
    [Inject] UIManager UIManager { get; set; } = null!;

    /// <param name="priority">Of several on the screen, rewards fly to the lowest.</param>
    /// <param name="color">Where it lies on a card, which has the usual one.</param>
    public static Node Create(
        UiRect rect, SkipItPlacementType placement, string? shopRequestPlacement, int priority, out SkipItsCounterWidget widget, Color? color = null)
    {
        // The placement has to be set before OnAwake, which asks by it whether the pill may show.
        widget = new() { m_placement = placement, ShopRequestPlacement = shopRequestPlacement, CounterPriority = priority };
        widget.m_icon = Kit.Icon("skip", UiRect.Box(62, 62, -38), Kit.Plum);
        widget.m_infoPopupRoot = Kit.Box(UiRect.Box(InfoWidth, 120, 0, -14, Anchor.BottomLeft, Anchor.TopLeft), Kit.Ink, 36,
            Kit.Text("skipit.info", 32, FontWeight.SemiBold, Color.White, UiRect.Fill(left: 24, right: 24)));
        widget.m_infoPopupRoot.ActiveSelf = false;
        var plus = Kit.Box(UiRect.Box(48, 48, anchor: Anchor.Right, pivot: Anchor.Center), Kit.Teal, Corners.Round, Kit.Icon("plus", UiRect.Box(28, 28), Color.White));
        // Without a placement for the reports there is no shop to open, so the plus hides and the
        // button below takes no presses.
        plus.ActiveSelf = shopRequestPlacement is not null;
        var pill = Kit.Pill(rect, widget.m_icon, Kit.Text("", 42, out widget.m_counterSource, FontWeight.Bold, rect: UiRect.Box(76, 80, 32)).OneLine(), plus,
            widget.m_infoPopupRoot);
        pill.Name = "Skip-its";
        if (color is { } own) pill.GetComponent<Shape>()!.Color = own;
        pill.Add(new Button { Transition = ControlTransition.None, IsInteractable = plus.ActiveSelf });
        pill.Add(widget);
        return pill.Lit(Corners.Round).With(out widget.m_buyButtonWidget);
    }

    public float GetDefaultWidth() => Width;

    public Node GetScaleRoot() => Node;

    public void ForceUpdate() => ShowCount(Model.Data.SkipItsCount);

    public float GetCounterValue() => Model.Data.SkipItsCount;

    /// <summary>
    /// Changes the real count, not just the text: it is saved, and a lower value is booked as
    /// spent. Fractions are cut off, so 4.9 becomes 4.
    /// </summary>
    public void SetCounterValue(float value) => Model.SetSkipItsCount((int)value);

    public void SetViewValue(float value)
    {
        m_counterSource.SetText($"{(int)value}");
        // Ends the last punch first, so that quick calls don't start from a swollen icon and leave
        // it too large.
        Tweens.Kill(m_icon, complete: true);
        m_icon.PunchScale(new(0.3f), 0.25f, vibrato: 1);
    }

    /// <summary>While it waits for a reward, it stands above whatever gives it.</summary>
    public void FreezeView(bool isFrozen)
    {
        m_isViewFrozen = isFrozen;
        if (IsDestroyed) return;
        // On release this catches up with the model. On freezing it does nothing, since the flag
        // is already set.
        ForceUpdate();
        // Drops a lowering that still waits, or a freeze soon after a release would lose its
        // raised canvas to the old timer.
        Tweens.Kill(this);
        if (m_canvas is null) Node.Add(m_canvas = new Canvas { OverridesSorting = true, SortingOrder = FlightLayer });
        if (isFrozen) m_canvas.Enabled = true;
        else Tween.After(LiftTime, () => m_canvas.Enabled = false).SetId(this);
    }

    /// <summary>Tells what they are for.</summary>
    public void ShowInfoPopup()
    {
        m_infoPopupRoot.ActiveSelf = true;
        m_infoPopupRoot.DOScale(Kit.PopIn(), reset: true);
    }

    protected override void OnAwake()
    {
        // One answer sets both the visibility and the reactive flag. It is asked here alone, so
        // settings that change later don't reach a widget already awake.
        Node.ActiveSelf = m_isCounterActive.Value = Placements.IsSkipItAvailableAtPlacement(m_placement);
        m_buyButtonWidget.AddListener(OpenShop);
    }

    protected override void OnEnabled()
    {
        // Comes before subscribing, which passes on the current count at once; a freeze left from
        // before would swallow it.
        m_isViewFrozen = false;
        m_subscription = Model.SkipItsCountReactive.Subscribe(ShowCount);
        Counters.RegisterCounter(this);
    }

    protected override void OnDisabled()
    {
        m_subscription?.Dispose();
        Counters.UnregisterCounter(this);
        // Asks for completion where FreezeView just kills, so that a waiting tween doesn't leave
        // the canvas raised.
        Tweens.Kill(this, complete: true);
    }

    void ShowCount(int count)
    {
        if (!m_isViewFrozen) m_counterSource.SetText($"{count}");
    }

    void OpenShop()
    {
        if (ShopRequestPlacement is not { } placement) return;
        AnalyticsProvider.SendPopupActionEvent(placement, "skipit_shop");
        if (m_placement == SkipItPlacementType.Revive) AnalyticsProvider.SendFailScreenUiEvent("add_skipit");
        // At a placement such as Revive the player is in the middle of something, so the shop
        // closes after a free collect; under Default it stays open.
        UIManager.ShowSkipItShop(placement, closeAfterFreeCollect: m_placement != SkipItPlacementType.Default, withInfo: false);
    }
}
