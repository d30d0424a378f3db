using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>One of the renderers that together draw a text. It has a node of its own, which is kept while there is nothing to draw.</summary>
sealed class SubMeshRenderer(Node node, CanvasRenderer renderer)
{
    readonly CanvasGeometry.Revision revision = CanvasGeometry.GetRevision(renderer);
    MaterialCloneRef<SurfaceMaterialKey> surface;
    Material? stencilMaterial;

    public CanvasRenderer Renderer => renderer;
    public UiRect Rect => node.Rect!;
    public bool IsAlive => !renderer.IsDestroyed;

    public void SetMesh(Mesh mesh)
    {
        node.ActiveSelf = true;
        CanvasGeometry.SetMesh(renderer, mesh, revision);
    }

    /// <param name="source">What the surface is drawn with, before blend and texture.</param>
    /// <param name="blend">How it lies on what is below.</param>
    /// <param name="texture">What it is painted with, if not with colours.</param>
    /// <param name="stencilDepth">How many masks lie around the text.</param>
    public void SetSurface(Material source, LayerBlend blend, Texture? texture, int stencilDepth)
    {
        var material = SurfaceMaterialPool.Resolve(ref surface, source, blend, texture);
        if (stencilDepth > 0 && material is not null)
        {
            var previous = stencilMaterial;
            material = stencilMaterial = StencilMaterials.Add(material, StencilState.Inside(stencilDepth));
            StencilMaterials.Remove(previous);
        }
        else ReleaseStencil();
        SetMaterial(material);
    }

    public void SetMaterial(Material? material)
    {
        renderer.MaterialCount = 1;
        renderer.SetMaterial(material);
    }

    /// <summary>Gives the mesh back, and keeps all that the next one will be drawn with.</summary>
    public void ReleaseMesh()
    {
        if (!IsAlive) return;
        renderer.ClearAndTrim();
        CanvasGeometry.Advance(revision);
    }

    public void Hide() => node.ActiveSelf = false;

    public void Clear()
    {
        surface.Release();
        ReleaseStencil();
        if (!IsAlive) return;
        CanvasGeometry.Clear(renderer);
        Hide();
    }

    void ReleaseStencil()
    {
        StencilMaterials.Remove(stencilMaterial);
        stencilMaterial = null;
    }
}
