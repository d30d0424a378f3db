using Zarnock.Engine;

namespace Halvane;

public enum KeyboardEventPhase { WillShow, AnimationProgress, DidShow, WillHide, DidHide, WillChangeFrame }

public enum KeyboardEasing { Linear, EaseIn, EaseOut, EaseInOut }

/// <summary>A keyboard on the screen comes, goes or changes its shape.</summary>
public struct KeyboardEvent
{
    public KeyboardEventPhase phase;

    /// <summary>The pixels that it covers.</summary>
    public Rect area;

    /// <summary>In seconds.</summary>
    public float animationDuration;
    public KeyboardEasing easing;

    /// <summary>From 0 to 1.</summary>
    public float animationFraction;

    /// <summary>Each frame of the movement will be reported.</summary>
    public bool hasFrameSyncedAnimation;

    public readonly bool IsShowingPhase => phase is KeyboardEventPhase.WillShow or KeyboardEventPhase.DidShow;
    public readonly bool IsHidingPhase => phase is KeyboardEventPhase.WillHide or KeyboardEventPhase.DidHide;
}
