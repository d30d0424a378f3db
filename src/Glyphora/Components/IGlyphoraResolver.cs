namespace Halvane;

/// <summary>Puts other characters in place of those that a text was given, before anything else looks at them.</summary>
public interface IGlyphoraResolver
{
    void OnAttached(GlyphoraBase owner) { }
    void OnDetached(GlyphoraBase owner) { }

    /// <summary>False leaves the text as it is. The result must stay as it is until the next call.</summary>
    bool TryResolve(ReadOnlyMemory<char> source, out ReadOnlyMemory<char> result);
}
