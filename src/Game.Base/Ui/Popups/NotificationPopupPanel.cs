using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Loop;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Ui.Popups;

public class NotificationPopupPanelData : UIPanelData
{
    public string Message { get; set; } = "";
    public float LifeTime { get; init; } = GameSettings.Get<CoreUIConfig>().NotificationLifeTimeSeconds;
}

/// <summary>A screen whose title stands where notices come: over it they come higher.</summary>
public interface ILowTitle;

/// <summary>A short notice that goes by itself. Another one in the meantime takes its place, and its time.</summary>
public class NotificationPopupPanel : UIMessageBoard<NotificationPopupPanelData>
{
    [Wired] internal Glyphora m_message = null!;
    [Wired] internal UiRect m_place = null!;

    double m_end;

    public override void Initialize(UIPanelData? data)
    {
        base.Initialize(data);
        // Below the counters of the menu, if nothing is to be read there.
        m_place.AnchoredPosition = new(0, UIManager.TryGetPanel<ILowTitle>() is null ? -170 : -50);
        Begin();
    }

    public override void UpdatePanel(UIPanelData? data)
    {
        base.UpdatePanel(data);
        Begin();
    }

    protected override void OnUpdate()
    {
        if (State == PanelState.Show && GameHost.Current.Time.Now >= m_end) InvokeHidePanel();
    }

    void Begin()
    {
        m_message.SetText(Data?.Message ?? "");
        m_end = GameHost.Current.Time.Now + (Data?.LifeTime ?? 0);
    }
}
