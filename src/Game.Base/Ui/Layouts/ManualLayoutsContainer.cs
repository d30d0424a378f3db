/*
 * Keeps the registered layouts and rebuilds those whose order matches, lowest first. Groups enter
 * on waking and leave when destroyed.
 */
namespace Zarnock.Game.Ui.Layouts;

public interface IManualLayoutRebuilder
{
    int Order { get; }

    void Rebuild();
}

public sealed class ManualLayoutsContainer : IManualLayoutsContainer
{
    readonly List<IManualLayoutRebuilder> m_rebuilders = [];

    public void RegisterBuilder(IManualLayoutRebuilder rebuilder)
    {
        // A second entry would rebuild the layout twice and survive a single removal.
        if (!m_rebuilders.Contains(rebuilder)) m_rebuilders.Add(rebuilder);
    }

    public void UnregisterBuilder(IManualLayoutRebuilder rebuilder) => m_rebuilders.Remove(rebuilder);

    public void RebuildMoreThanOrder(int order) => Rebuild(r => r.Order > order);
    public void RebuildLessThanOrder(int order) => Rebuild(r => r.Order < order);
    public void RebuildByOrder(int order) => Rebuild(r => r.Order == order);
    public void RebuildAll() => Rebuild(static _ => true);

    void Rebuild(Predicate<IManualLayoutRebuilder> isMeant)
    {
        // FindAll copies the matches, so a rebuild may register or unregister layouts meanwhile;
        // equal orders keep their order of registration.
        foreach (var rebuilder in m_rebuilders.FindAll(isMeant).OrderBy(static r => r.Order)) rebuilder.Rebuild();
    }
}
