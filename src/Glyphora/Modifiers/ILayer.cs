namespace Halvane;

/// <summary>A modifier that draws something of its own over or under the letters.</summary>
public interface ILayer
{
    /// <summary>When it is drawn, the lowest first. The letters themselves have -1.</summary>
    int LayerSequence { get; set; }

    bool RendersBehindFill { get; }

    /// <summary>It draws the letters too.</summary>
    bool ClaimsFill { get; }

    /// <summary>While a mesh is made: whether it draws the letter at hand, of this code point.</summary>
    bool ClaimsFillOf(int cluster) => false;
}
