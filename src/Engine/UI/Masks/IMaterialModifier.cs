using Zarnock.Engine.Drawing;

namespace Zarnock.Engine.UI;

/// <summary>Replaces the material that a graphic on the same node draws with.</summary>
public interface IMaterialModifier
{
    Material ModifyMaterial(Material material);
}
