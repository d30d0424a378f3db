using System.Numerics;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>
/// One node that a text shows in a box of its lines. The box is said on any thread; <see cref="Setup"/> makes it true on the main one.
/// </summary>
public abstract class MediaWrapper
{
    Quaternion initialRotation = Quaternion.Identity;

    public GlyphoraBase Owner { get; internal set; } = null!;
    public UiRect? Instance { get; private set; }

    /// <summary>Where the pivot of the box is, from the upper left corner of <see cref="RenderRoot"/>.</summary>
    public Vector2 AnchoredPosition { get; internal set; }

    public Vector2 SizeDelta { get; internal set; }
    public Vector2 Pivot { get; internal set; }

    /// <summary>In degrees.</summary>
    public float Rotation { get; internal set; }

    /// <summary>The text's newest mesh has a place for it.</summary>
    internal bool Retained { get; set; } = true;

    /// <summary>Something else is to be shown than the instance.</summary>
    protected internal bool NeedDestroy { get; set; }

    protected UiRect RenderRoot => Owner is Glyphora text ? text.RenderRoot : Owner.Rect;

    /// <summary>Null when there is nothing to show.</summary>
    protected abstract UiRect? TryCreate();

    protected virtual void ApplyContent() { }

    protected virtual void PositionInstance(UiRect instance)
    {
        instance.Node.LocalScale = Vector3.One;
        instance.AnchorMin = instance.AnchorMax = Vector2.UnitY;
        (instance.Pivot, instance.SizeDelta, instance.AnchoredPosition) = (Pivot, SizeDelta, AnchoredPosition);
        instance.Node.LocalRotation = initialRotation * Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(Rotation));
    }

    protected virtual void ReleaseInstance(UiRect instance)
    {
        if (instance.Node.IsDestroyed) return;
        // It would still be in this frame's picture.
        instance.Node.ActiveSelf = false;
        instance.Node.Destroy();
    }

    internal void Setup()
    {
        if (NeedDestroy || Instance is { Node.IsDestroyed: true }) Destroy();
        NeedDestroy = false;
        if (Instance is null)
        {
            if ((Instance = TryCreate()) is null) return;
            initialRotation = Instance.Node.LocalRotation;
        }
        PositionInstance(Instance);
        ApplyContent();
        // The canvas has had its turn in this frame.
        CanvasUpdates.RebuildNow(Instance);
    }

    internal void Destroy()
    {
        if (Instance is not { } instance) return;
        Instance = null;
        ReleaseInstance(instance);
    }
}
