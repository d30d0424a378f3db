using System.Numerics;

namespace Zarnock.Game.App;

/// <summary>How a model wants to be shown.</summary>
public interface IItemView
{
    /// <summary>How much larger than the box that it would fill.</summary>
    float MultipleScale { get; }

    bool NeedOverrideRotation { get; }

    /// <summary>Angles in degrees.</summary>
    Vector3 OverrideRotation { get; }
}
