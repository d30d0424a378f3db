/*
 * Runs a reel whose stop is known before it moves: a derived class supplies the items, and the way
 * is reckoned from their number. A few views are used over and over, each going back to the top
 * with a later item once it has left at the bottom. StartSpin makes the reel anew, scrolls the
 * long way and then plays the snaps, if set; LoopSpin runs until cancelled. Both move the views
 * through Move.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Services;

namespace Zarnock.Game.Features.Offers;

/// <summary>A reel: its items run down through a window and come to rest on one that was chosen before.</summary>
public abstract class BaseSpinElement<TData> : UiComponent where TData : class
{
    const int CurveSamples = 64;

    [Wired] internal ITemplate<BaseSpinElementItem<TData>> m_itemWidget = null!;

    readonly List<BaseSpinElementItem<TData>> m_spawnedItems = [];
    IReadOnlyList<TData> m_items = [];
    float m_hapticDistance;
    double m_lastHapticTime = -1;

    public SpinSettingsConfig Settings { get; set; } = new();
    /// <summary>The view nearest to the middle line.</summary>
    public BaseSpinElementItem<TData>? CenterItem => m_spawnedItems.MinBy(item => MathF.Abs(item.Rect.AnchoredPosition.Y - Settings.CenterY));

    [Inject] Container Container { get; set; } = null!;
    [Inject] GameTime Time { get; set; } = null!;
    [Inject(Optional = true)] VibrationController? VibrationController { get; set; }

    /// <summary>Spins several reels at once.</summary>
    public static Task StartSpin(IEnumerable<BaseSpinElement<TData>> reels, CancellationToken token) => Task.WhenAll(reels.Select(reel => reel.StartSpin(token)));

    /// <summary>Makes the reel anew, with its first item on the middle line.</summary>
    public void Initialize()
    {
        while (m_spawnedItems.Count < Settings.ItemsCount) m_spawnedItems.Add(Container.Instantiate(m_itemWidget, Node));
        (m_items, m_hapticDistance, m_lastHapticTime) = (GenerateItemsList(), 0, -1);
        foreach (var (i, item) in m_spawnedItems.Index()) Place(item, i, Settings.CenterY + Settings.ItemHeight * i);
    }

    /// <summary>Cancelled, it ends quietly where it is.</summary>
    public async Task StartSpin(CancellationToken token)
    {
        Initialize();
        // With 30 items of height 100 and a TargetIndexOffset of 5, the way is 2500. Index 0
        // starts on the middle line, so index 25 ends there, shifted by SpinOffset.
        var distance = Settings.ItemHeight * (m_items.Count - Settings.TargetIndexOffset) + Settings.SpinOffset;
        await ScrollDownByDistance(distance, distance / Settings.SpinSpeed, Settings.SpinCurve, token);
        if (Settings.HasSnap)
        {
            // A distance of 0 makes this a plain wait that still ends on cancelling.
            await ScrollDownByDistance(0, Settings.SnapDelay, null, token);
            foreach (var snap in Settings.SnapSettingsList) await ScrollDownByDistance(snap.SnapOffset, snap.SnapDuration, snap.SnapCurve, token);
        }
        if (IsRunning(token)) Tick();
    }

    /// <summary>Runs evenly until it is cancelled.</summary>
    public async Task LoopSpin(CancellationToken token)
    {
        for (Initialize(); IsRunning(token); await Wait.NextFrame()) Move(Settings.SpinSpeed * Time.Delta);
    }

    /// <summary>All that passes, with the result at <see cref="SpinSettingsConfig.TargetIndexOffset"/> from the end.</summary>
    protected abstract IReadOnlyList<TData> GenerateItemsList();

    bool IsRunning(CancellationToken token) => !token.IsCancellationRequested && !IsDestroyed;

    async Task ScrollDownByDistance(float distance, float duration, AnimationCurve? speed, CancellationToken token)
    {
        var (area, moved) = (CalculateCurveArea(speed, 1), 0f);
        // A curve without any speed would mean dividing by zero. The loop is skipped, and the last
        // Move goes the whole way at once.
        if (area <= 0.0001f) duration = 0;
        for (var elapsed = Time.Delta; elapsed < duration && IsRunning(token); elapsed += Time.Delta)
        {
            // Taken from the whole way so far, so the frame rate doesn't change the course:
            // halfway through an even 100 with 30 moved, the step is 20.
            var step = distance * CalculateCurveArea(speed, elapsed / duration) / area - moved;
            moved += step;
            Move(step);
            PlayVibration(step);
            await Wait.NextFrame();
        }
        // The loop stops short of the full time, so the rest is made up here and the distance
        // comes out whole.
        if (IsRunning(token)) Move(distance - moved);
    }

    /// <summary>The way that a speed covers in a share of its time. It never runs backwards.</summary>
    static float CalculateCurveArea(AnimationCurve? speed, float share)
    {
        if (speed is null) return share;
        var area = 0f;
        // Adds up the speed at the middle of each of 64 slices, counting negative speeds as 0.
        for (var i = 0; i < CurveSamples; i++) area += Math.Max(speed.Evaluate((i + 0.5f) / CurveSamples * share), 0);
        return area * share / CurveSamples;
    }

    void Move(float distance)
    {
        // With CenterY 0, a height of 100 and 5 views, one at −160 has passed −150 and goes up by
        // 500 to 340, its index 5 higher.
        foreach (var item in m_spawnedItems) item.Rect.AnchoredPosition -= new Vector2(0, distance);
        // A long frame takes a view round more than once.
        while (m_spawnedItems.MinBy(static item => item.Index) is { } lowest && lowest.Rect.AnchoredPosition.Y <= Settings.CenterY - 1.5f * Settings.ItemHeight)
            Place(lowest, lowest.Index + m_spawnedItems.Count, lowest.Rect.AnchoredPosition.Y + Settings.ItemHeight * m_spawnedItems.Count);
    }

    void Place(BaseSpinElementItem<TData> item, int index, float y)
    {
        item.Rect.AnchoredPosition = new(0, y);
        // The index keeps growing past the end of the list, and the remainder picks the item. The
        // view gets the full index, by which Move finds the lowest.
        item.Initialize(m_items.Count > 0 ? m_items[index % m_items.Count] : null, index);
    }

    void PlayVibration(float distance)
    {
        m_hapticDistance += MathF.Abs(distance);
        if (m_hapticDistance < Settings.ItemHeight) return;
        // Keeps the remainder, so ticks stay in step with the items: 230 at a height of 100 leaves
        // 30.
        m_hapticDistance %= Settings.ItemHeight;
        // At high speed, ticks that come too soon are dropped, not put off.
        if (Time.UnscaledNow - m_lastHapticTime >= Settings.VibrationMinInterval) Tick();
    }

    void Tick()
    {
        m_lastHapticTime = Time.UnscaledNow;
        if (Settings.IsVibrationEnabled) VibrationController?.PlayVibration(VibrationTrigger.ManualCellSwitch);
    }
}
