using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui.Popups;

public sealed class RaycastBlockerService(Container container) : IRaycastBlockerService
{
    RaycastBlockerPanel? m_raycastBlockerPanel;
    int m_referenceCount, m_works;
    bool m_isShown;

    public bool IsBlocking => m_isShown || m_works > 0;

    public void ShowRaycastBlocker()
    {
        m_isShown = true;
        Refresh();
    }

    public void HideRaycastBlocker()
    {
        m_isShown = false;
        Refresh();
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

    public async Task BlockDuring(Task work)
    {
        m_works++;
        Refresh();
        try
        {
            await work;
        }
        finally
        {
            m_works--;
            Refresh();
        }
    }

    void Refresh()
    {
        if (IsBlocking) m_raycastBlockerPanel ??= container.Instantiate(Template.Of<RaycastBlockerPanelTemplate>());
        m_raycastBlockerPanel?.Node.ActiveSelf = IsBlocking;
    }
}

/// <summary>
/// Lies over all screens and popups, and catches every touch. What covers even those is not blocked: a notice that can't be answered would
/// never end, nor would the work that waits for it.
/// </summary>
public sealed class RaycastBlockerPanel : UiComponent;

sealed class RaycastBlockerPanelTemplate : Template<RaycastBlockerPanel>
{
    protected override Node Build(RaycastBlockerPanel panel) => new("RaycastBlocker")
    {
        panel,
        new Canvas { SortingOrder = Kit.CoverOrder - 1 },
        new CanvasRaycaster(),
        new Node("Area", rect: UiRect.Fill()) { new TouchArea() },
    };
}
