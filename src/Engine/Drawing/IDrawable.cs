using System.Numerics;
using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.Drawing;

/// <summary>Something in the world that cameras see, while <see cref="FrameRenderer"/> knows of it.</summary>
public interface IDrawable
{
    /// <summary>Its layer decides which cameras see it, the groups above it where it is drawn.</summary>
    Node Node { get; }

    /// <summary>Higher layers, and higher orders within one, are drawn later.</summary>
    int SortingLayer { get; }
    int SortingOrder { get; }

    /// <summary>Of equal order, what is farther away is drawn first.</summary>
    Vector3 Center { get; }

    /// <summary>Records the draws. Target, viewport and matrices are set.</summary>
    void Draw(CommandList commands);
}
