/*
 * Shows an event's count rising by one after a level, with a star that flies to the event's icon.
 * Build has to run first, as it creates the bar and the text. InternalPrepare then shows the state
 * before the level, and OnFlyEnded moves on to the current one. The subclass supplies both counts
 * and the goal.
 */
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Events;

/// <summary>A small bar at the top of a level's result, for an event that counts levels.</summary>
public abstract class EventResultItemWidget : ResultPopupProgressItemWidget
{
    const float FillTime = 0.35f, LookTime = 1.2f;

    [Wired] internal Slider m_progressBar = null!;

    /// <summary>As it is now.</summary>
    protected abstract (int Current, int Goal) Progress { get; }

    /// <summary>
    /// In the same unit as Progress.Current; the difference between the two is what the player sees
    /// the bar gain.
    /// </summary>
    protected abstract int CountBeforeLevel { get; }

    public override int GetAddedCount() => 1;

    /// <summary>
    /// Holds the bar 1.2 seconds longer, so the fill of 0.35 seconds can be seen: a delay of 0.5
    /// becomes 1.7.
    /// </summary>
    public override Sequence PlayHideAnimation(float delay, TweenAnchorMoveParameters parameters) => base.PlayHideAnimation(delay + LookTime, parameters);

    protected override void InternalPrepare()
    {
        m_progressBar.Value = ShareOf(CountBeforeLevel);
        ShowCount(CountBeforeLevel);
    }

    protected override void OnFlyEnded()
    {
        // The bar glides while the text changes at once.
        m_progressBar.ValueTo(ShareOf(Progress.Current), FillTime).SetEase(TweenEase.OutCubic).SetId(this);
        ShowCount(Progress.Current);
    }

    /// <param name="end">Stands at the right end.</param>
    private protected Node Build(string icon, Node end)
    {
        // One rect serves as the icon's place, the target of the flight and the bounds.
        var sign = m_itemFlyPoint = Kit.Icon(icon, UiRect.Box(64, 64, 30, anchor: Anchor.Left), Kit.Plum);
        m_boundsRoot = [sign];
        var gain = new ResultPopupProgressFlyItemWidget { m_targetTransform = UiRect.Box(48, 48) };
        var fly = m_progressFlyItemsWidget = new() { m_counterItems = [gain] };
        // The counter badge is kept in its own box, which is added after the star in the front
        // node.
        fly.m_counterScaleRoot = Kit.Box(UiRect.Fill(), Kit.Gold, Corners.Round, Kit.Text("", 32, out fly.m_counterText, FontWeight.ExtraBold, Color.White));

        return new(GetType().Name, rect: UiRect.Row(104, -34))
        {
            this,
            new Node("Back", rect: m_moveRootBack = UiRect.Fill())
            {
                Kit.Pill(UiRect.Box(520, 104), sign, Kit.Progress(UiRect.Row(24, anchor: 0.5f, left: 116, right: 230), out m_progressBar, Kit.Plum),
                    Kit.Text("", 34, out m_currentCounterText, FontWeight.Bold, rect: UiRect.Box(120, 50, -100, anchor: Anchor.Right)).OneLine(), end),
            },
            new Node("Front", rect: m_moveRootFront = UiRect.Fill())
            {
                new Node("Gain", rect: UiRect.Box(72, 72, 316)) { fly, gain, Kit.Icon("star-full", gain.m_targetTransform, Kit.Gold), fly.m_counterScaleRoot },
            },
        };
    }

    /// <summary>
    /// The cast keeps the fraction: 2 of 5 gives 0.4, where whole numbers would give 0. Without a
    /// goal the bar is full.
    /// </summary>
    float ShareOf(int count) => Progress.Goal > 0 ? (float)count / Progress.Goal : 1;

    void ShowCount(int count) => m_currentCounterText.SetText($"{count} / {Progress.Goal}");
}
