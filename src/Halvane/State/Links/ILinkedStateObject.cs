namespace Halvane;

/// <summary>Implemented by the generated half of a class with linked members.</summary>
public interface ILinkedStateObject : IStateObject, IStateLinkGraph
{
    /// <summary>Null until somebody retains them.</summary>
    StateLinks? StateLinks { get; set; }

    void IStateLinkGraph.RetainStateLinks() => (StateLinks ??= new(this)).Retain();
    void IStateLinkGraph.ReleaseStateLinks() => (StateLinks ??= new(this)).Release();

    int IStateLinkGraph.FindStateGraphTargets(IStateLinkGraph sourceRoot, IStateChangeSource source, ref IStateMemberReplay? target) =>
        (StateLinks ??= new(this)).FindTargets(sourceRoot, source, ref target);
}
