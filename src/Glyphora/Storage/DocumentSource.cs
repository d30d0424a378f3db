namespace Halvane;

/// <summary>Says where a text document comes from.</summary>
[StateSource, StateHierarchy]
public abstract partial class DocumentSource
{
    /// <summary>It names no document.</summary>
    public abstract bool IsEmpty { get; }

    /// <summary>
    /// Hands over the document once, either before this returns, which then returns null, or later, unless what this returns is disposed.
    /// </summary>
    public abstract IDisposable? Load(ScanProfile? profile, Action<Rope> onLoaded);
}
