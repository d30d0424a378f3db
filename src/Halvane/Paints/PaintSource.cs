using Zarnock.Engine;
using Zarnock.Engine.Drawing;

namespace Halvane;

/// <summary>What fills a surface. Only the kind decides which of the others is drawn; all of them are kept, and all count in comparisons.</summary>
public record struct PaintSource : IStateSnapshot<PaintSource>
{
    public PaintSourceKind kind;
    public Color color;
    public Gradient gradient;
    public Texture? texture;

    public static PaintSource Default => new() { color = Color.White, gradient = Gradient.Default };

    public readonly PaintSource CaptureStateSnapshot() => this with { gradient = gradient.Clone() };
    public readonly bool StateEquals(in PaintSource snapshot) => Equals(snapshot);
}
