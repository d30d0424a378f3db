namespace Halvane;

/// <summary>Whoever holds a style and wants to know of its changes.</summary>
public interface IStyleChangeSink
{
    void MarkStyleChanged(in StylePresetChange change);
}
