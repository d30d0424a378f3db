namespace Halvane;

/// <summary>What fills a surface, how it lies there, and how it is mixed with what is below.</summary>
public record struct Paint : IStateSnapshot<Paint>
{
    public PaintSource source;
    public PaintProjection projection;
    public LayerBlend blend;

    public static Paint Default => new() { source = PaintSource.Default, projection = PaintProjection.Default };

    public readonly Paint CaptureStateSnapshot() => this with { source = source.CaptureStateSnapshot() };
    public readonly bool StateEquals(in Paint snapshot) => Equals(snapshot);
}
