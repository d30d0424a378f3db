namespace Halvane;

/// <summary>
/// An object that listens to state objects it refers to, as long as somebody retains it: a change deep inside then reaches whoever listens
/// at the top.
/// </summary>
public interface IStateLinkGraph
{
    void RetainStateLinks();
    void ReleaseStateLinks();

    /// <summary>
    /// Finds what corresponds here to a change source below <paramref name="sourceRoot"/>, this object's counterpart. Returns how many
    /// there are; the target is the last of them.
    /// </summary>
    int FindStateGraphTargets(IStateLinkGraph sourceRoot, IStateChangeSource source, ref IStateMemberReplay? target);
}
