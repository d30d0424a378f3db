using System.Runtime.InteropServices;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.UI;

namespace Halvane;

// A renderer that is shown by a picture of it has, on the screen, a material that draws nothing in place of each of its own.
partial class CanvasCaptureRenderer
{
    readonly MaterialSlots materials, pops;
    int suppressors;

    public static Material SuppressedMaterial =>
        field ??= new(HalvaneCore.Shaders.Require(HalvaneCore.Shaders.CanvasSuppressed)) { HideFlags = HideFlags.HiddenAndNotSaved };

    /// <summary>After each frame: its graphic may have given the renderer materials again.</summary>
    public void Suppress()
    {
        if (Renderer.IsDestroyed || !Renderer.Node.ActiveInHierarchy) return;
        materials.Suppress();
        pops.Suppress();
    }

    void Restore()
    {
        if (Renderer.IsDestroyed) return;
        materials.Restore();
        pops.Restore();
    }

    /// <summary>The materials that a renderer draws with before its children or after them, and their copies for captures.</summary>
    sealed class MaterialSlots(CanvasRenderer renderer, bool isPop)
    {
        readonly List<(Material? Own, MaterialCloneRef<CanvasCaptureMaterialKey> Variant)> slots = [];

        public int Count => slots.Count;
        Span<(Material? Own, MaterialCloneRef<CanvasCaptureMaterialKey> Variant)> Slots => CollectionsMarshal.AsSpan(slots);

        public void Read()
        {
            Resize(isPop ? renderer.PopMaterialCount : renderer.MaterialCount);
            for (var i = 0; i < Count; i++)
                if (Get(i) is var material && material != SuppressedMaterial) Slots[i].Own = material;
        }

        public void Suppress()
        {
            Read();
            for (var i = 0; i < Count; i++) Set(i, SuppressedMaterial);
        }

        public void Restore()
        {
            for (var i = 0; i < Count; i++)
                if (Get(i) == SuppressedMaterial) Set(i, slots[i].Own);
        }

        public Material Bind(int index, int inheritedStencil)
        {
            ref var slot = ref Slots[index];
            if (!EngineObject.Exists(slot.Own))
                throw new InvalidOperationException($"Canvas renderer '{renderer.Node.Name}' has a missing material in slot {index}.");
            return slot.Variant.Bind(CanvasCaptureMaterialPool.Instance, new(slot.Own, inheritedStencil), slot.Own)!;
        }

        public void Release() => Resize(0);

        void Resize(int count)
        {
            for (var i = count; i < Count; i++) Slots[i].Variant.Release();
            CollectionsMarshal.SetCount(slots, Math.Min(count, Count));
            while (Count < count) slots.Add(default);
        }

        Material? Get(int index) => isPop ? renderer.GetPopMaterial(index) : renderer.GetMaterial(index);

        void Set(int index, Material? material)
        {
            if (isPop) renderer.SetPopMaterial(material, index);
            else renderer.SetMaterial(material, index);
        }
    }
}
