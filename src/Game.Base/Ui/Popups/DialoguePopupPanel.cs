/*
 * Asks a question and hands the data of the chosen button to Press. Initialize writes the message
 * and the button names, and the click handlers connected in OnAwake read Data only when a button
 * is clicked.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Ui.Popups;

public sealed class DialoguePopupPanelData : UIPanelData
{
    public string Message { get; set; } = "";
    /// <summary>
    /// Both buttons start as objects of their own, so a caller can set just the properties it
    /// needs.
    /// </summary>
    public UiMessageBoardButton ConfirmButton { get; set; } = new();
    public UiMessageBoardButton DeclineButton { get; set; } = new();
}

/// <summary>A question with two answers.</summary>
public sealed class DialoguePopupPanel : UIMessageBoard<DialoguePopupPanelData>
{
    [Wired] internal Glyphora m_message = null!, m_confirmButtonName = null!, m_declineButtonName = null!;
    [Wired] internal Button m_confirmButton = null!, m_declineButton = null!;

    public override void Initialize(UIPanelData? data)
    {
        base.Initialize(data);
        // Without data the message becomes an empty text instead of failing on null.
        m_message.SetText(Data?.Message ?? "");
        SetName(m_confirmButtonName, Data?.ConfirmButton);
        SetName(m_declineButtonName, Data?.DeclineButton);
    }

    public override void UpdatePanel(UIPanelData? data)
    {
        base.UpdatePanel(data);
        m_message.SetText(Data?.Message ?? "");
    }

    protected override void OnAwake()
    {
        m_confirmButton.Clicked += () => Press(Data?.ConfirmButton);
        m_declineButton.Clicked += () => Press(Data?.DeclineButton);
    }
}
