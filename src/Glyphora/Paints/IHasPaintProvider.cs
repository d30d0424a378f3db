namespace Halvane;

/// <summary>Something that calls paints by name.</summary>
public interface IHasPaintProvider
{
    IPaintProvider? PaintProvider { get; }
}
