using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Events;

/// <summary>A page of the collection. Its rows are made when it is first opened, from what the player has then.</summary>
public abstract class BaseCollectionTabWidget : BaseTabWidget
{
    [Wired] internal Node m_pageRoot = null!, m_rowsContainer = null!, m_emptyRoot = null!;

    /// <summary>The term that stands there when there are no rows.</summary>
    internal abstract string EmptyText { get; }

    [Inject] Container Container { get; set; } = null!;

    public override void SelectTab()
    {
        m_pageRoot.ActiveSelf = true;
        base.SelectTab();
    }

    public override void UnselectTab()
    {
        base.UnselectTab();
        m_pageRoot.ActiveSelf = false;
    }

    public override void Initialize()
    {
        base.Initialize();
        var rows = MakeRows().ToArray();
        m_rowsContainer.Add(rows);
        m_emptyRoot.ActiveSelf = rows.Length == 0;
    }

    public override void DeInitialize()
    {
        foreach (var row in m_rowsContainer.Children.ToArray()) row.Destroy();
        base.DeInitialize();
    }

    protected abstract IEnumerable<Node> MakeRows();

    /// <summary>Gives a tile its services.</summary>
    protected T Injected<T>(T tile) where T : Component
    {
        Container.Inject(tile);
        return tile;
    }
}
