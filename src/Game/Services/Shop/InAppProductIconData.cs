using System.Numerics;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;

namespace Zarnock.Game.Services;

/// <summary>Its pictures are named, and loaded only when they are shown.</summary>
public sealed class InAppProductIconData
{
    internal string m_icon = "";
    internal string? m_inActiveIcon;

    public Sprite? Icon => Resources.Load<Sprite>(m_icon);

    /// <summary>The icon of a free product that is not yet due.</summary>
    public Sprite? InActiveIcon => Resources.Load<Sprite>(m_inActiveIcon ?? m_icon);
    public Vector2 IconSize { get; init; } = new(120);
}
