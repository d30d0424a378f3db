/*
 * Builds the tweens that move, scale, turn, switch and shake nodes, and those that move and resize
 * UI rectangles. Most methods hand Tween.To the object, a getter, a setter, the goal and the
 * duration; paths, rotations and swings get tween types of their own. The getters and setters are
 * static and receive the object as an argument, so they capture nothing. The returned tween can be
 * set up further or placed in a sequence, as the builder of a Clip does.
 */
using System.Numerics;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Engine.Motion;

/// <summary>Movements of nodes and rectangles. Each starts by itself, from where things are when its delay is over.</summary>
public static class NodeTweens
{
    /// <summary>
    /// The node is handed on as the tween's object, and the lambdas reach it only through their
    /// parameter.
    /// </summary>
    extension(Node node)
    {
        // Reads and writes Position, while the Local variants below go through LocalPosition; the
        // goal must be given in the matching space.
        public Tween MoveTo(Vector3 position, float duration) =>
            Tween.To(node, static n => n.Position, static (n, v) => n.Position = v, position, duration);

        // Writes the whole vector at each step, so a tween of a single axis that runs at the same
        // time would be overwritten, or overwrite its part.
        public Tween LocalMoveTo(Vector3 position, float duration) =>
            Tween.To(node, static n => n.LocalPosition, static (n, v) => n.LocalPosition = v, position, duration);

        // The setter reads the present vector again and replaces X alone. That lets it run beside
        // LocalMoveYTo: each keeps what the other has just written.
        public Tween LocalMoveXTo(float x, float duration) =>
            Tween.To(node, static n => n.LocalPosition.X, static (n, v) => n.LocalPosition = n.LocalPosition with { X = v }, x, duration);

        // Y alone, so X and Z keep whatever they have at that moment, not what they had at the
        // start.
        public Tween LocalMoveYTo(float y, float duration) =>
            Tween.To(node, static n => n.LocalPosition.Y, static (n, v) => n.LocalPosition = n.LocalPosition with { Y = v }, y, duration);

        /// <summary>Through points of the world, at an even speed. An object that faces along the path turns its right side ahead.</summary>
        public Tween MoveAlong(IEnumerable<Vector3> points, float duration, PathType type = PathType.Linear, bool facesAlong = false) =>
            new PathTween(node, [.. points], type, facesAlong, duration);

        // The goal is a LocalScale to end at, not a factor on the present one: from 2, a goal of 3
        // ends at 3, not 6.
        public Tween ScaleTo(Vector3 scale, float duration) =>
            Tween.To(node, static n => n.LocalScale, static (n, v) => n.LocalScale = v, scale, duration);

        // Spreads one number over the three axes, so 2 becomes (2, 2, 2); a node scaled unevenly
        // ends up even.
        public Tween ScaleTo(float scale, float duration) => node.ScaleTo(new Vector3(scale), duration);

        // Leaves Y and Z as they are at each step, so it can be paired with ScaleYTo for different
        // durations per axis.
        public Tween ScaleXTo(float x, float duration) =>
            Tween.To(node, static n => n.LocalScale.X, static (n, v) => n.LocalScale = n.LocalScale with { X = v }, x, duration);

        // The counterpart of ScaleXTo, with X and Z left alone.
        public Tween ScaleYTo(float y, float duration) =>
            Tween.To(node, static n => n.LocalScale.Y, static (n, v) => n.LocalScale = n.LocalScale with { Y = v }, y, duration);

        /// <summary>Activates or deactivates the node, as a step of a timeline that can also be jumped over or run back.</summary>
        public Tween SwitchTo(bool active) => Tween.To(node, static n => n.ActiveSelf, static (n, v) => n.ActiveSelf = v, active, 0);

        /// <summary>Turns by angles in degrees.</summary>
        public Tween RotateTo(Vector3 angles, float duration, RotateMode mode = RotateMode.Shortest) =>
            new RotationTween(node, angles, duration, mode, isLocal: false);

        // Takes degrees and the same modes as RotateTo; only isLocal differs.
        public Tween LocalRotateTo(Vector3 angles, float duration, RotateMode mode = RotateMode.Shortest) =>
            new RotationTween(node, angles, duration, mode, isLocal: true);

        /// <summary>Swings out by a way, and about the start until it rests there again.</summary>
        public Tween PunchPosition(Vector3 way, float duration, int vibrato = 10, float elasticity = 1) =>
            new SwingTween(node, static n => n.LocalPosition, static (n, v) => n.LocalPosition = v, way, duration, vibrato) { Elasticity = elasticity };

        // The argument is the size of the swing, not a scale to reach: (0.2, 0.2, 0.2) on a node
        // of scale 1 swings about 1 and ends there.
        public Tween PunchScale(Vector3 scale, float duration, int vibrato = 10, float elasticity = 1) =>
            new SwingTween(node, static n => n.LocalScale, static (n, v) => n.LocalScale = v, scale, duration, vibrato) { Elasticity = elasticity };

        // The swing works on vectors, so the rotation is passed through GetAngles and SetAngles as
        // three angles.
        public Tween PunchRotation(Vector3 angles, float duration, int vibrato = 10, float elasticity = 1) =>
            new SwingTween(node, GetAngles, SetAngles, angles, duration, vibrato) { Elasticity = elasticity };

        /// <summary>Randomness says how uneven the swings are, from 0 to 180.</summary>
        public Tween ShakePosition(Vector3 strength, float duration, int vibrato = 10, float randomness = 90, bool fadeOut = true) =>
            new SwingTween(node, static n => n.LocalPosition, static (n, v) => n.LocalPosition = v, strength, duration, vibrato)
            {
                IsShake = true, Randomness = randomness, FadesOut = fadeOut,
            };

        // Shakes the local rotation by angles, strength being given for each axis; the swing
        // settings mean the same as in ShakePosition.
        public Tween ShakeRotation(Vector3 strength, float duration, int vibrato = 10, float randomness = 90, bool fadeOut = true) =>
            new SwingTween(node, GetAngles, SetAngles, strength, duration, vibrato) { IsShake = true, Randomness = randomness, FadesOut = fadeOut };
    }

    /// <summary>
    /// Rectangles are tweened through their layout values, which are two-dimensional, so the goals
    /// are Vector2 or a single axis.
    /// </summary>
    extension(UiRect rect)
    {
        // Writes both axes; use MoveXTo and MoveYTo together when the axes need different
        // durations or easings.
        public Tween MoveTo(Vector2 anchoredPosition, float duration) =>
            Tween.To(rect, static r => r.AnchoredPosition, static (r, v) => r.AnchoredPosition = v, anchoredPosition, duration);

        // Takes Y from the rectangle at each step, so a MoveYTo running beside it isn't undone.
        public Tween MoveXTo(float x, float duration) =>
            Tween.To(rect, static r => r.AnchoredPosition.X, static (r, v) => r.AnchoredPosition = r.AnchoredPosition with { X = v }, x, duration);

        // Likewise keeps the present X.
        public Tween MoveYTo(float y, float duration) =>
            Tween.To(rect, static r => r.AnchoredPosition.Y, static (r, v) => r.AnchoredPosition = r.AnchoredPosition with { Y = v }, y, duration);

        // The goal is a value of SizeDelta itself, so read that property, not a measured size,
        // when working out where to end.
        public Tween SizeTo(Vector2 sizeDelta, float duration) =>
            Tween.To(rect, static r => r.SizeDelta, static (r, v) => r.SizeDelta = v, sizeDelta, duration);

        // Writes Pivot alone; the tween itself makes no matching change to AnchoredPosition.
        public Tween PivotTo(Vector2 pivot, float duration) =>
            Tween.To(rect, static r => r.Pivot, static (r, v) => r.Pivot = v, pivot, duration);

        // Moves one anchor only. To shift both together, run AnchorMaxTo with the same duration
        // and easing.
        public Tween AnchorMinTo(Vector2 anchor, float duration) =>
            Tween.To(rect, static r => r.AnchorMin, static (r, v) => r.AnchorMin = v, anchor, duration);

        // The other half of the pair with AnchorMinTo; AnchorMin stays untouched.
        public Tween AnchorMaxTo(Vector2 anchor, float duration) =>
            Tween.To(rect, static r => r.AnchorMax, static (r, v) => r.AnchorMax = v, anchor, duration);
    }

    /// <summary>
    /// One rotation can be written as several sets of angles, so what is read here need not be the
    /// numbers last given to SetAngles.
    /// </summary>
    static Vector3 GetAngles(Node node) => EulerAngles.Of(node.LocalRotation);

    /// <summary>
    /// Must stay the inverse of GetAngles, on the same local rotation, or a punch would not come to
    /// rest where it began.
    /// </summary>
    static void SetAngles(Node node, Vector3 angles) => node.LocalRotation = EulerAngles.ToRotation(angles);
}
