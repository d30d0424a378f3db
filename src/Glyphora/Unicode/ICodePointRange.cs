namespace Halvane;

/// <summary>A record that holds for all code points from <see cref="First"/> to <see cref="Last"/>, both included.</summary>
public interface ICodePointRange
{
    int First { get; }
    int Last { get; }
}
