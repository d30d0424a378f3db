/*
 * Shows the running session's boosters as a row of icons in a pill, followed by the time left.
 * While enabled, it listens to the core: activity fills the pill or pops it out, and the
 * activation command plays the pop-in. The icons are built anew at each activation, and the pill's
 * width follows from their number. All measures derive from the pill's height, so Create needs
 * only that one number.
 */
using System.Numerics;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Meta;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Rewards;

/// <summary>A pill with the boosters of the running session and its time. It is there only while one runs, and leads to what they do.</summary>
public sealed class SessionBoosterWidget : UiComponent
{

    [Wired] internal UiRect m_pill = null!;
    [Wired] internal CountdownText m_timer = null!;
    [Wired] internal UIButtonWidget m_infoButton = null!;
    /// <summary>In a level, those that do nothing in its mode are left out.</summary>
    internal bool m_isInLevel;

    float ItemSize => m_pill.SizeDelta.Y * 0.79f;
    /// <summary>
    /// The margin before the first icon. At a height of 96 it is 16, and an icon measures 96 * 0.79
    /// = 75.84.
    /// </summary>
    float Ends => m_pill.SizeDelta.Y / 6;
    float TimerWidth => TimerWidthOf(m_pill.SizeDelta.Y);

    readonly CompositeDisposable m_subscriptions = [];
    readonly List<GameBoosterItemWidget> m_spawnedItems = [];

    [Inject] SessionBoosterCore Core { get; set; } = null!;
    [Inject] SessionBoosterDataProvider Provider { get; set; } = null!;
    [Inject] GameBoosterDataProvider Boosters { get; set; } = null!;
    [Inject] LevelModeProvider LevelModeProvider { get; set; } = null!;
    [Inject] PoolManager PoolManager { get; set; } = null!;
    [Inject] UIManager UIManager { get; set; } = null!;

    protected override void OnAwake()
    {
        m_timer.TimeLeft = Provider.GetDurationToEnd;
        m_infoButton.AddListener(() => UIManager.ShowPanel<SessionBoosterInfoPanel>());
    }

    protected override void OnEnabled()
    {
        // Hidden before subscribing, because the subscription can report a running session at
        // once, and hiding afterwards would undo what that showed.
        m_pill.Node.ActiveSelf = false;
        m_subscriptions.Add(Core.IsActiveProperty.Subscribe(OnActivityChanged));
        m_subscriptions.Add(Core.PlayActivationCommand.Subscribe(_ => m_pill.Node.DOScale(Kit.PopIn(), reset: true).SetId(this)));
    }

    protected override void OnDisabled()
    {
        // Clear drops the subscriptions but leaves the collection usable for the next OnEnabled,
        // which Dispose would not.
        m_subscriptions.Clear();
        Tweens.Kill(this);
    }

    static float TextSizeOf(float height) => 14 + height * 0.23f;

    /// <summary>
    /// Static, because Create needs the width before there is a pill to measure. At a height of 96
    /// the text size is 14 + 22.08 = 36.08 and the width about 151.5.
    /// </summary>
    static float TimerWidthOf(float height) => 4.2f * TextSizeOf(height);

    void OnActivityChanged(bool isActive)
    {
        // Stops a pop-out still under way, which would otherwise hide a pill that has just been
        // filled again on completing.
        Tweens.Kill(this);
        if (isActive) CreateBoosters();
        else if (m_pill.Node.ActiveSelf) m_pill.Node.DOScale(Kit.PopOut()).SetId(this).OnComplete(() => m_pill.Node.ActiveSelf = false);
    }

    void CreateBoosters()
    {
        // The icons of the previous activation go first; the count of this list also gives each
        // new icon its place.
        m_spawnedItems.ForEach(item => item.Dispose());
        m_spawnedItems.Clear();
        foreach (var config in Core.GetActivatedBoostersConfigs())
        {
            if (m_isInLevel && Boosters.GetIgnoredLevelModes(config.BoosterType).Contains(LevelModeProvider.GetCurrentLevelMode())) continue;
            var item = PoolManager.Spawn(Template.Of<GameBoosterItemTemplate>());
            item.Node.SetParent(m_pill.Node, keepWorldPlacement: false);
            item.Initialize(config);
            item.SetCount(0);
            item.SetScale(ItemSize / GameBoosterItemWidget.Size);
            item.Rect.AnchorMin = item.Rect.AnchorMax = Anchor.Left;
            // The count is read before the item is added, so it serves as the index. At a height
            // of 96 the centres lie at 16 + 37.92 = 53.92, then 129.76.
            item.Rect.AnchoredPosition = new(Ends + ItemSize * (m_spawnedItems.Count + 0.5f), 0);
            m_spawnedItems.Add(item);
        }
        // Two icons at a height of 96 give 16 + 151.68 + 151.54, about 319. With no icon left
        // after the filter, the pill stays hidden; the scale is reset because a stopped pop-out
        // may have left it small.
        m_pill.SetLength(0, Ends + ItemSize * m_spawnedItems.Count + TimerWidth);
        (m_pill.Node.ActiveSelf, m_pill.Node.LocalScale) = (m_spawnedItems.Count > 0, Vector3.One);
    }

    /// <param name="rect">The pill grows around the pivot of this place.</param>
    public static Node Create(UiRect rect, bool isInLevel, float height = 96)
    {
        var width = TimerWidthOf(height);
        // Starts as wide as the timer alone; CreateBoosters sets the real width.
        var widget = new SessionBoosterWidget { m_isInLevel = isInLevel, m_pill = UiRect.Box(width, height, anchor: rect.Pivot) };
        var pill = Kit.Pill(widget.m_pill, CountdownText.Create(TextSizeOf(height), Kit.Ink, UiRect.Box(width, 60, -6, anchor: Anchor.Right), out widget.m_timer));
        pill.Add(new Button { Transition = ControlTransition.None, Navigation = default });
        pill.Lit(Corners.Round).With(out widget.m_infoButton).ActiveSelf = false;
        return new("Session boosters", rect: rect) { widget, pill };
    }
}
