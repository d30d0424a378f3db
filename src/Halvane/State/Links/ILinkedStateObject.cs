namespace Halvane;

/// <summary>Implemented by the generated half of a class with linked members.</summary>
public interface ILinkedStateObject : IStateObject, IStateLinkGraph
{
    StateLinks StateLinks { get; }

    void IStateLinkGraph.RetainStateLinks() => StateLinks.Retain();
    void IStateLinkGraph.ReleaseStateLinks() => StateLinks.Release();

    int IStateLinkGraph.FindStateGraphTargets(IStateLinkGraph sourceRoot, IStateChangeSource source, ref IStateMemberReplay? target) =>
        StateLinks.FindTargets(sourceRoot, source, ref target);
}
