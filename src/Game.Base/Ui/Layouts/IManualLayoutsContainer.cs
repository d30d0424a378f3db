namespace Zarnock.Game.Ui.Layouts;

/// <summary>Knows the layouts that live, for those who change many of them at once.</summary>
public interface IManualLayoutsContainer
{
    void RegisterBuilder(IManualLayoutRebuilder rebuilder);
    void UnregisterBuilder(IManualLayoutRebuilder rebuilder);

    void RebuildMoreThanOrder(int order);
    void RebuildLessThanOrder(int order);
    void RebuildByOrder(int order);
    void RebuildAll();
}
