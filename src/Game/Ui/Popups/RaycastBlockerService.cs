using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui.Popups;

/// <summary>Keeps the player from touching anything while something must not be disturbed.</summary>
public interface IRaycastBlockerService
{
    void ShowRaycastBlocker();

    /// <summary>Lets touches through again, however often they were blocked.</summary>
    void HideRaycastBlocker();

    /// <summary>Blocks touches until <see cref="HideByCounter"/> was called as often as this.</summary>
    void ShowByCounter();
    void HideByCounter();
}

public sealed class RaycastBlockerService(Container container) : IRaycastBlockerService
{
    RaycastBlockerPanel? m_raycastBlockerPanel;
    int m_referenceCount;

    public void ShowRaycastBlocker()
    {
        m_raycastBlockerPanel ??= container.Instantiate(Template.Of<RaycastBlockerPanelTemplate>());
        m_raycastBlockerPanel.Node.ActiveSelf = true;
    }

    public void HideRaycastBlocker()
    {
        if (m_raycastBlockerPanel is not null) m_raycastBlockerPanel.Node.ActiveSelf = false;
    }

    public void ShowByCounter()
    {
        m_referenceCount++;
        ShowRaycastBlocker();
    }

    public void HideByCounter()
    {
        m_referenceCount = Math.Max(m_referenceCount - 1, 0);
        if (m_referenceCount == 0) HideRaycastBlocker();
    }
}

/// <summary>Lies over everything and catches every touch.</summary>
public sealed class RaycastBlockerPanel : UiComponent;

sealed class RaycastBlockerPanelTemplate : Template<RaycastBlockerPanel>
{
    protected override Node Build(RaycastBlockerPanel panel) => new("RaycastBlocker")
    {
        panel,
        new Canvas { SortingOrder = 10_000 },
        new CanvasRaycaster(),
        new Node("Area", rect: UiRect.Fill()) { new TouchArea() },
    };
}
