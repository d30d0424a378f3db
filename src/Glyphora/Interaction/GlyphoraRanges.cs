using System.Diagnostics.CodeAnalysis;
using Zarnock.Engine;

namespace Halvane;

/// <summary>All that changes the parameters of one text's ranges from outside its markup. Made for a text when it is first needed.</summary>
public sealed partial class GlyphoraRanges : IDisposable
{
    bool disposed;

    GlyphoraRanges(GlyphoraBase owner)
    {
        Text = owner;
        owner.Deinitializing += OnHostDeinitialized;
    }

    public GlyphoraBase Text { get; }

    public static GlyphoraRanges For(GlyphoraBase owner)
    {
        ArgumentNullException.ThrowIfNull(owner);
        return owner.GetOrCreateAttachment(static text => new GlyphoraRanges(text));
    }

    /// <summary>Makes none.</summary>
    public static bool TryGet(GlyphoraBase? owner, [NotNullWhen(true)] out GlyphoraRanges? ranges)
    {
        ranges = null;
        return EngineObject.Exists(owner) && owner.TryGetAttachment(out ranges);
    }

    /// <summary>Forgets everything, but can be used again afterwards.</summary>
    void OnHostDeinitialized()
    {
        ClearRules();
        ClearParameters();
    }

    public void Dispose()
    {
        if (disposed) return;
        Text.Deinitializing -= OnHostDeinitialized;
        OnHostDeinitialized();
        disposed = true;
    }
}
