using Zarnock.Engine;
using Zarnock.Engine.Drawing;

namespace Halvane;

/// <summary>Copies of materials that texts bring themselves, so that what a text sets on them stays its own. The key is the material's instance id.</summary>
sealed class GlyphoraCustomMaterialCache : SharedMaterialClonePool<int>
{
    GlyphoraCustomMaterialCache() { }

    public static GlyphoraCustomMaterialCache Instance { get; } = new();

    protected override Material CreateClone(in int key, EngineObject source) =>
        new((Material)source) { Name = $"Glyphora Custom [{source.Name}]", HideFlags = HideFlags.HiddenAndNotSaved };
}
