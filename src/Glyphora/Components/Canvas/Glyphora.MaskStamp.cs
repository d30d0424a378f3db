using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane;

// A text as a mask: with a stencil mask beside it, its children are seen only where letters are. The letters go into the stencil buffer before the
// children are drawn and are taken out after them. One plain mesh does that by itself on the text's own renderer; several need renderers of their
// own, and the text's only clears the place around them.
partial class Glyphora
{
    const string StampRootName = "-_GYMaskRoot_-";
    const string StampRendererName = "-_GYMaskStamp_-";

    readonly List<SubMeshRenderer> stampRenderers = [];
    Node? stampRoot;
    Material? stampWriting, stampClearing;
    bool isStampActive, isStampSplit;

    /// <summary>Around all pieces of a split stamp; and what was last cleared for them.</summary>
    Rect stampBounds, stampRegion;

    void BuildMaskStamp(in GlyphoraRenderData source, ContentRepeat copies)
    {
        if (source.triangleCount == 0)
        {
            ClearMaskStamp();
            return;
        }
        var bit = 1 << stencilDepth % 32;
        var above = bit - 1;
        var (writing, clearing) = (stampWriting, stampClearing);
        stampWriting = StencilMaterials.Add(MaterialOf(source), above == 0
            ? new(1, StencilOperation.Replace, CompareFunction.Always, ColorMask.None)
            : new(bit | above, StencilOperation.Replace, CompareFunction.Equal, ColorMask.None, above, bit | above));
        stampWriting.SetKeyword(StencilMaterials.AlphaClip, true);
        stampClearing = StencilMaterials.Add(MaterialOf(source), above == 0
            ? new(1, StencilOperation.Zero, CompareFunction.Always, ColorMask.None)
            : new(above, StencilOperation.Replace, CompareFunction.Equal, ColorMask.None, above, bit | above));
        StencilMaterials.Remove(writing);
        StencilMaterials.Remove(clearing);

        isStampSplit = copies.IsActive || OwnClip is not null || WindowLocalOffset != default || source.vertexCount > CanvasMeshPacker.MaxVertices;
        isStampActive = true;
        if (isStampSplit)
        {
            BuildSplitStamp(source, copies);
            return;
        }
        ClearStampRenderers(0);
        CanvasMeshPacker.Build(scratchMesh, source);
        SetOwnStamp(stampWriting);
    }

    void BuildSplitStamp(in GlyphoraRenderData source, ContentRepeat copies)
    {
        if (!Exists(stampRoot)) stampRoot = CreateHiddenNode(StampRootName, Node);
        stampRoot.MoveFirst();
        stampRoot.Rect!.AnchoredPosition = WindowLocalOffset;
        var count = 0;
        stampBounds = default;
        foreach (var slice in CanvasMeshPacker.Collect(source))
        {
            CanvasMeshPacker.Build(scratchMesh, source, slice);
            var (min, size) = (scratchMesh.Bounds.Min, scratchMesh.Bounds.Size);
            for (var copy = copies.First; copy < copies.End; copy++)
            {
                var renderer = RendererAt(stampRenderers, count++, StampRendererName, stampRoot);
                renderer.Rect.AnchoredPosition = new(copies.Offset(copy), 0);
                renderer.SetMesh(scratchMesh);
                renderer.SetMaterial(stampWriting);
                stampBounds = ImageBounds.Union(stampBounds, new(min.X + copies.Offset(copy), min.Y, size.X, size.Y));
            }
        }
        ClearStampRenderers(count);
        stampRegion = default;
        RefreshMaskStampRegion();
    }

    /// <summary>Clears the stencil around the pieces of a split stamp, before the children and after them.</summary>
    void RefreshMaskStampRegion()
    {
        if (!isStampActive || !isStampSplit) return;
        var region = ImageBounds.Translate(stampBounds, WindowLocalOffset);
        if (region == stampRegion) return;
        stampRegion = region;
        CanvasMeshPacker.BuildQuad(scratchMesh, stampRegion);
        SetOwnStamp(stampClearing);
    }

    void SetOwnStamp(Material? material)
    {
        var renderer = CanvasRenderer;
        CanvasGeometry.SetMesh(renderer, scratchMesh);
        renderer.MaterialCount = 1;
        renderer.SetMaterial(material);
        renderer.HasPopInstruction = true;
        renderer.PopMaterialCount = 1;
        renderer.SetPopMaterial(stampClearing);
    }

    void ClearMaskStamp()
    {
        if (!isStampActive) return;
        isStampActive = isStampSplit = false;
        StencilMaterials.Remove(stampWriting);
        StencilMaterials.Remove(stampClearing);
        stampWriting = stampClearing = null;
        if (Exists(CanvasRenderer))
        {
            CanvasRenderer.HasPopInstruction = false;
            CanvasRenderer.PopMaterialCount = 0;
            CanvasGeometry.Clear(CanvasRenderer);
        }
        ClearStampRenderers(0);
    }

    void ClearStampRenderers(int start)
    {
        for (var i = start; i < stampRenderers.Count; i++) stampRenderers[i].Clear();
    }
}
