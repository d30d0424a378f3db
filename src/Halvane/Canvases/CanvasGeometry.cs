using System.Runtime.CompilerServices;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>
/// The framework changes the meshes of canvas renderers only here, so that a capture can tell whether it has to read one again: each change
/// advances the renderer's revision.
/// </summary>
public static class CanvasGeometry
{
    static readonly ConditionalWeakTable<CanvasRenderer, Revision> revisions = [];

    /// <summary>Counts a renderer's changes. Without a value nobody has told of any.</summary>
    public sealed class Revision
    {
        public uint? Value { get; internal set; }
    }

    public static void SetMesh(CanvasRenderer renderer, Mesh? mesh)
    {
        Require(renderer);
        SetMesh(renderer, mesh, GetRevision(renderer));
    }

    /// <param name="revision">The renderer's own, for who keeps it at hand.</param>
    public static void SetMesh(CanvasRenderer renderer, Mesh? mesh, Revision revision)
    {
        renderer.SetMesh(mesh);
        Advance(revision);
    }

    public static void Clear(CanvasRenderer renderer)
    {
        Require(renderer);
        renderer.Clear();
        Advance(GetRevision(renderer));
    }

    /// <summary>The mesh was changed in another way.</summary>
    public static void NotifyChanged(CanvasRenderer renderer)
    {
        Require(renderer);
        Advance(GetRevision(renderer));
    }

    public static Revision GetRevision(CanvasRenderer renderer) => revisions.GetOrCreateValue(renderer);

    public static void Advance(Revision revision) => revision.Value = unchecked((revision.Value ?? 0) + 1);

    /// <summary>Makes a graphic's mesh even while masks hide it.</summary>
    public static void Rebuild(Graphic graphic)
    {
        var renderer = graphic.CanvasRenderer;
        var wasCulled = renderer.Cull;
        renderer.Cull = false;
        try
        {
            graphic.Rebuild(CanvasStep.PreRender);
        }
        finally
        {
            if (!renderer.IsDestroyed) renderer.Cull = wasCulled;
        }
    }

    static void Require(CanvasRenderer? renderer)
    {
        if (!EngineObject.Exists(renderer)) throw new ArgumentNullException(nameof(renderer));
    }
}
