/*
 * Holds the numbers that TweenExtensions turns into tweens. Times and ease come from
 * TweenParameters, and the sets add targets, defaults and whatever else a movement needs. Numbers
 * without an initial value start at zero, so a new scale or fade set leads to nothing: callers
 * that mean 1 must say so. The sets can be changed after they are made, and a tween takes the
 * values they have when it is built.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;

namespace Zarnock.Game.Ui.Motion;

// What each is for stands with the method of TweenExtensions that takes it. The defaults are where a movement that is reset begins.

public sealed class TweenMoveParameters : TweenParameters
{
    /// <summary>
    /// A world position for DOMove, a position under the parent for DOLocalMove.
    /// </summary>
    public Vector3 TargetPosition { get; set; }
    public Vector3 DefaultPosition { get; set; }
}

public sealed class TweenAnchorMoveParameters : TweenParameters
{
    public Vector2 TargetPosition { get; set; }
    public Vector2 DefaultPosition { get; set; }
}

public sealed class TweenAnchorMoveXParameters : TweenParameters
{
    /// <summary>
    /// Y has no place here, as DOAnchorPosX leaves it alone.
    /// </summary>
    public float TargetPositionX { get; set; }
    public float DefaultPositionX { get; set; }
}

public sealed class TweenArchMovementParameters : TweenParameters
{
    public PathType PathType { get; set; }
    public Vector3 TargetPosition { get; set; }
    public Vector3 DefaultPosition { get; set; }
    /// <summary>
    /// Added in full at the middle of the straight way and not at all at its ends.
    /// </summary>
    public float ArcHeight { get; set; }
    /// <summary>How many points the arc has.</summary>
    public int ArcResolution { get; set; }
}

public sealed class TweenMovePathParameters : TweenParameters
{
    public Vector3[] Path { get; set; } = [];
    public PathType PathType { get; set; }
    public Vector3 DefaultPosition { get; set; }
}

public sealed class TweenColorParameters : TweenParameters
{
    public Color Color { get; set; }
    public Color DefaultColor { get; set; }
}

/// <summary>To a colour and on to another.</summary>
public sealed class TweenBlinkParameters
{
    /// <summary>
    /// Each colour has its own duration, delay and ease; the blink has none over both.
    /// </summary>
    public TweenColorParameters StartParameters { get; set; } = new();
    public TweenColorParameters EndParameters { get; set; } = new();
}

public sealed class TweenFadeParameters : TweenParameters
{
    public float Alpha { get; set; }
    public float DefaultAlpha { get; set; }
}

public sealed class TweenFillUILineParameters : TweenParameters
{
    /// <summary>
    /// There is no target beside it, because DOProgress runs to 1.
    /// </summary>
    public float DefaultProgress { get; set; }
}

public sealed class TweenLayoutBottomPadding : TweenParameters
{
    public int Value { get; set; }
    public int DefaultValue { get; set; }
}

public sealed class TweenMinHeightLayoutElement : TweenParameters
{
    public float MinHeight { get; set; }
    public float DefaultValue { get; set; }
}

public sealed class TweenPunchScaleParameters : TweenParameters
{
    public Vector3 Scale { get; set; }
    public Vector3 DefaultScale { get; set; }
    public int Vibrato { get; set; } = 10;
    public float Elasticity { get; set; } = 1;
}

public sealed class TweenRotationParameters : TweenParameters
{
    /// <summary>In degrees.</summary>
    public Vector3 Rotation { get; set; }
    public RotateMode RotateMode { get; set; }
}

public sealed class TweenRotationShakeParameters : TweenParameters
{
    public Vector3 Strength { get; set; }
    public int Vibrato { get; set; } = 10;
    public float Randomness { get; set; } = 90;
    public bool FadeOut { get; set; } = true;
}

public sealed class TweenScaleParameters : TweenParameters
{
    public Vector3 Scale { get; set; }
    public Vector3 DefaultScale { get; set; }
}

public sealed class TweenSizeDeltaParameters : TweenParameters
{
    public Vector2 TargetSize { get; set; }
    public Vector2 DefaultSize { get; set; }
}

public sealed class TweenAnchorParameters : TweenParameters
{
    /// <summary>
    /// DOAnchor has no reset, so there is no default here; both anchors share one duration and
    /// ease.
    /// </summary>
    public Vector2 AnchorMin { get; set; }
    public Vector2 AnchorMax { get; set; }
}

public sealed class TweenPivotParameters : TweenParameters
{
    public Vector2 TargetPivot { get; set; }
}

public sealed class TweenSliderParameters : TweenParameters
{
    public float TargetValue { get; set; }
    /// <summary>
    /// Plays the part of a default: DOValue sets it only with reset.
    /// </summary>
    public float StartValue { get; set; }
}

/// <summary>Times and ease only.</summary>
public sealed class TweenCustomParameters : TweenParameters;
