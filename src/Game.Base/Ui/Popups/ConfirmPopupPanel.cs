/*
 * Shows a message with one button, both described by the panel's data. The template builds the
 * parts and fills the wired fields, OnAwake connects the button and the back key, and Initialize
 * and UpdatePanel write the texts through ShowMessage.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Ui.Popups;

public sealed class ConfirmPopupPanelData : UIPanelData
{
    public string Message { get; set; } = "";
    public UiMessageBoardButton Button { get; set; } = new();
}

/// <summary>A message that the player has to see, with one button. The back key closes it, too.</summary>
public sealed class ConfirmPopupPanel : UIMessageBoard<ConfirmPopupPanelData>
{
    [Wired] internal Glyphora m_message = null!, m_buttonName = null!;
    [Wired] internal Button m_button = null!;

    [Inject] EscapeInputHandler EscapeInputHandler { get; set; } = null!;

    public override void Initialize(UIPanelData? data)
    {
        // The base call comes first, because ShowMessage reads the data through Data.
        base.Initialize(data);
        ShowMessage();
    }

    public override void UpdatePanel(UIPanelData? data)
    {
        base.UpdatePanel(data);
        ShowMessage();
    }

    protected override void OnAwake()
    {
        // Data is looked up at the click, not here, so after an update the button acts on the new
        // data.
        m_button.Clicked += () => Press(Data?.Button);
        EscapeInputHandler.BackAndroidEvent += OnEscape;
    }

    /// <summary>
    /// Without this the event would keep a reference to the destroyed panel and go on calling it.
    /// </summary>
    protected override void OnDestroyed() => EscapeInputHandler.BackAndroidEvent -= OnEscape;

    void OnEscape(bool isDown)
    {
        // The key counts only while the button is within reach, and it hides the panel directly
        // instead of going through Press.
        if (m_button.IsWithinReach()) InvokeHidePanel(hideInstant: true);
    }

    void ShowMessage()
    {
        m_message.SetText(Data?.Message ?? "");
        SetName(m_buttonName, Data?.Button);
    }
}

sealed class ConfirmPopupPanelTemplate : Template<ConfirmPopupPanel>
{
    protected override Node Build(ConfirmPopupPanel panel)
    {
        var name = Kit.ButtonText("Ok", out panel.m_buttonName, size: 56);
        var popup = Kit.Popup(panel, Kit.Message(out panel.m_message), Kit.MainButton(UiRect.Box(100, 170), out panel.m_button, name));
        panel.m_layerOrder = Kit.WarningOrder;
        return popup;
    }
}
