using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;

namespace Halvane;

[TypeGroup("Placeholder", 1), TypeDescription("Animate a label from inside the field to a floated position on focus or content")]
public sealed partial class FloatingLabelDecorator : FieldDecorator
{
    /// <summary>It rests where it stands.</summary>
    [StateProperty(nameof(ApplyLabelChange))] GlyphoraBase? label;

    /// <summary>
    /// It floats where this stands, which has the same parent, anchors and pivot. It shrinks around the pivot: to stay at the left edge, both have
    /// theirs there, as a <see cref="UiRect.Box"/> can. That of a <see cref="UiRect.Row"/> is in the middle.
    /// </summary>
    [StateProperty(nameof(NotifyChanged))] UiRect? floatedTo;

    [NumberStateProperty(nameof(NotifyChanged), Min = 0.1, Max = 1)] float floatedScale = 0.8f;

    /// <summary>In seconds.</summary>
    [NumberStateProperty(nameof(NotifyChanged), Min = 0)] float duration = 0.12f;

    /// <summary>Without one it moves evenly.</summary>
    [StateProperty(nameof(NotifyChanged))] AnimationCurve? easing = AnimationCurve.EaseInOut;

    UiRect? moved;
    Vector2 restingPos;
    Vector3 restingScale;

    /// <summary>From 0 at rest to 1 afloat.</summary>
    float progress, goal;

    /// <summary>It was left afloat: where it stands is not where it rests.</summary>
    bool isLeftAfloat;

    bool posed;

    protected override void OnAttach()
    {
        var leftAfloat = isLeftAfloat ? moved : null;
        (moved, posed, isLeftAfloat) = (null, false, false);
        if (EngineObject.Exists(label) && label.IsAttached) Take(label.Rect, leftAfloat);
    }

    void Take(UiRect rect, UiRect? leftAfloat)
    {
        moved = rect;
        if (rect != leftAfloat) (restingPos, restingScale) = (rect.AnchoredPosition, rect.Node.LocalScale);
    }

    protected override void OnDetach()
    {
        isLeftAfloat = IsLeftWithText;
        if (isLeftAfloat) ApplyPose(1);
        else Place(restingPos, restingScale);
    }

    protected override void OnFieldState(in FieldState state)
    {
        goal = state.IsFocused || !state.IsEmpty ? 1 : 0;
        if (IsLabelAwaited) RequestTick();
        else if (!posed) ApplyPose(goal);
        else if (progress != goal) RequestTick();
    }

    /// <summary>A form may be built field by field, and the label comes to its node later.</summary>
    bool IsLabelAwaited => moved is null && EngineObject.Exists(label);

    protected override void OnTick(float deltaTime)
    {
        if (IsLabelAwaited)
        {
            if (!label!.IsAttached) return;
            Take(label.Rect, leftAfloat: null);
            ApplyPose(goal);
        }
        var step = duration > 0 && !Accessibility.PrefersReducedMotion ? deltaTime / duration : 1;
        ApplyPose(Math.Abs(goal - progress) <= step ? goal : progress + MathF.CopySign(step, goal - progress));
        if (progress == goal) StopTick();
    }

    void ApplyPose(float value)
    {
        (progress, posed) = (value, true);
        if (floatedTo is null) return;
        var eased = easing?.Evaluate(progress) ?? progress;
        Place(Vector2.Lerp(restingPos, floatedTo.AnchoredPosition, eased), restingScale * float.Lerp(1, floatedScale, eased));
    }

    void ApplyLabelChange(StateMember member)
    {
        // A field that is switched off has left it afloat.
        if (isLeftAfloat) Place(restingPos, restingScale);
        isLeftAfloat = false;
        NotifyChanged(member);
    }

    void Place(Vector2 position, Vector3 scale)
    {
        if (EngineObject.Exists(moved?.Node)) (moved.AnchoredPosition, moved.Node.LocalScale) = (position, scale);
    }
}
