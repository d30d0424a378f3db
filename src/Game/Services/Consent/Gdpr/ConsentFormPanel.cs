using Zarnock.Engine;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Services;

public sealed class ConsentFormPanelData : UIPanelData
{
    public ConsentStatus Answer { get; set; }
}

/// <summary>The form of a consent service that has none of its own. The back key says no.</summary>
public sealed class ConsentFormPanel : UIMessageBoard<ConsentFormPanelData>
{
    [Wired] internal Button m_agreeButton = null!, m_refuseButton = null!;

    protected override void OnAwake()
    {
        m_agreeButton.Clicked += () => Answer(ConsentStatus.Given);
        m_refuseButton.Clicked += () => Answer(ConsentStatus.Refused);
    }

    void Answer(ConsentStatus answer) => Press(new(Action: () => Data?.Answer = answer));
}
