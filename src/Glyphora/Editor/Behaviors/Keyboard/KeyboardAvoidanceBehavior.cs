using System.Numerics;
using System.Runtime.CompilerServices;
using Zarnock.Engine;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>Moves with the keyboard where the platform tells how that moves, and otherwise at a pace of its own.</summary>
[TypeGroup("Field", 4), TypeDescription("Lift the field / target above the soft keyboard so it stays visible")]
public sealed partial class KeyboardAvoidanceBehavior : KeyboardBehavior
{
    /// <summary>What is lifted; without one, the field.</summary>
    [StateProperty(nameof(NotifyChanged))] UiRect? target;

    /// <summary>The gap above the keyboard, in points of 1/160 inch.</summary>
    [StateProperty(nameof(NotifyChanged))] float keyboardPadding = 32;

    /// <summary>Without this, a field high above the keyboard comes down to it.</summary>
    [StateProperty(nameof(NotifyChanged))] bool onlyWhenOverlapping = true;

    [StateProperty(nameof(NotifyChanged))] float fallbackDuration = 0.25f;
    [StateProperty(nameof(NotifyChanged))] KeyboardEasing fallbackEasing = KeyboardEasing.EaseOut;

    /// <summary>Who moved a target last: the fields of a form may share one.</summary>
    static readonly ConditionalWeakTable<UiRect, KeyboardAvoidanceBehavior> movers = [];

    /// <summary>What is being moved, and where it stands without a keyboard.</summary>
    UiRect? resolved;
    float baselineAnchoredY;

    float currentOffset, goal, elapsed;
    Lift? lift;

    readonly record struct Lift(float From, float Duration, KeyboardEasing Easing, bool IsFrameSynced, bool UsesFallback);

    protected override bool IsAnimating => lift is { IsFrameSynced: false };

    protected override void OnFocusGained()
    {
        var wanted = target ?? Editable.GetFieldRectTransform();
        if (wanted != resolved) Take(wanted);
        lift = null;
    }

    protected override void OnFocusLost()
    {
        if (!IsTearingDown && currentOffset != 0) StartAnimationTo(0, default);
        else
        {
            ApplyOffset(0);
            (resolved, lift) = (null, null);
        }
    }

    protected override void OnKeyboardWillShow(in KeyboardEvent report) => StartAnimationTo(ComputeOffset(report.area), report);
    protected override void OnKeyboardWillChangeFrame(in KeyboardEvent report) => OnKeyboardWillShow(report);
    protected override void OnKeyboardWillHide(in KeyboardEvent report) => StartAnimationTo(0, report);
    protected override void OnKeyboardDidShow(in KeyboardEvent report) => Arrive(goal);
    protected override void OnKeyboardDidHide(in KeyboardEvent report) => Arrive(0);

    protected override void OnKeyboardAnimationProgress(in KeyboardEvent report)
    {
        if (lift is { IsFrameSynced: true, From: var from }) ApplyOffset(float.Lerp(from, goal, report.animationFraction));
    }

    protected override void OnKeyboardUpdate(float deltaTime)
    {
        if (lift is not { IsFrameSynced: false } running) return;
        elapsed += deltaTime;
        var time = running.Duration > 0 ? Math.Min(elapsed / running.Duration, 1) : 1;
        ApplyOffset(float.Lerp(running.From, goal, Ease(running.Easing).Evaluate(time)));
        if (time < 1) return;
        lift = null;
        if (!Editable.IsActive) resolved = null;
    }

    void Take(UiRect? wanted)
    {
        // The field before this one may still be putting it back.
        var last = wanted is not null && movers.TryGetValue(wanted, out var mover) && mover.resolved == wanted ? mover : null;
        (resolved, baselineAnchoredY, currentOffset, goal) = (wanted, last?.baselineAnchoredY ?? wanted?.AnchoredPosition.Y ?? 0, last?.currentOffset ?? 0, 0);
        if (last is not null) (last.resolved, last.lift) = (null, null);
        if (wanted is not null) movers.AddOrUpdate(wanted, this);
    }

    static EasingType Ease(KeyboardEasing easing) => easing switch
    {
        KeyboardEasing.EaseIn => EasingType.QuadraticIn,
        KeyboardEasing.EaseOut => EasingType.QuadraticOut,
        KeyboardEasing.EaseInOut => EasingType.QuadraticInOut,
        _ => EasingType.Linear,
    };

    void StartAnimationTo(float offset, in KeyboardEvent report)
    {
        var isTimed = report.animationDuration > 0;
        (goal, elapsed) = (offset, 0);
        lift = new(currentOffset, isTimed ? report.animationDuration : fallbackDuration, isTimed ? report.easing : fallbackEasing,
            report.hasFrameSyncedAnimation, UsesFallback: !isTimed && !report.hasFrameSyncedAnimation);
    }

    /// <summary>A keyboard that told nothing of its way may be there at once; the field takes its time all the same.</summary>
    void Arrive(float offset)
    {
        if (lift is { UsesFallback: true }) return;
        ApplyOffset(goal = offset);
        lift = null;
    }

    void ApplyOffset(float offset)
    {
        currentOffset = offset;
        if (EngineObject.Exists(resolved?.Node)) resolved.AnchoredPosition = resolved.AnchoredPosition with { Y = baselineAnchoredY + offset };
    }

    /// <summary>How far above its own place the target has to be, in the units of its parent.</summary>
    float ComputeOffset(Rect keyboard)
    {
        if (keyboard.Height <= 0 || resolved is null) return 0;
        var lifted = currentOffset;
        ApplyOffset(0);
        var viewport = Editable.GetViewportScreenRect();
        ApplyOffset(lifted);

        var pixels = keyboard.YMax + GestureMetrics.SlopPx(keyboardPadding, Canvas.Above(resolved.Node)) - viewport.YMin;
        if (onlyWhenOverlapping && pixels <= 0) return 0;
        var corner = new Vector2(viewport.XMin, viewport.YMin);
        return resolved.Node.Parent?.Rect is { } parent && parent.TryGetLocalPoint(corner, out var from)
            && parent.TryGetLocalPoint(corner + new Vector2(0, pixels), out var to) ? to.Y - from.Y : pixels;
    }
}
