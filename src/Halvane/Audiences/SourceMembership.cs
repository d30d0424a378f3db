namespace Halvane;

/// <summary>A member's place in the audience of one source. The default value is none.</summary>
public struct SourceMembership<TSource, TMember> where TSource : class where TMember : class
{
    internal SourceAudience<TSource, TMember>? audience;
    internal RosterHandle handle;

    public readonly TSource? Source => audience?.Source;
}
