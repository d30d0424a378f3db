namespace Halvane;

/// <summary>A modifier that knows better than its dirty flags what observers will see of its changes.</summary>
public interface IModifierCommitChanges
{
    GlyphoraCommitChanges CommitChanges { get; }
}
