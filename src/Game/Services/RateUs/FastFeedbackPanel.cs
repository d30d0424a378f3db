/*
 * Shows a form for a short message and hands the trimmed text to EventFeedbackApplied. ShowPanel
 * wires the controls and fills in the draft; Send reports the text and hides the panel.
 */
using Zarnock.Engine;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Services;

public sealed class FastFeedbackPanelData : UIPanelData
{
    /// <summary>Not called when the player closes the form.</summary>
    public required Action<string> EventFeedbackApplied { get; init; }

    /// <summary>What the field begins with.</summary>
    public string Draft { get; init; } = "";
}

/// <summary>Asks for a few words.</summary>
public sealed class FastFeedbackPanel : UiPanelAnimated<FastFeedbackPanelData>
{
    [Wired] internal TextField m_field = null!;
    [Wired] internal Button m_sendButton = null!, m_closeButton = null!;

    public override void ShowPanel(bool showInstant)
    {
        m_closeButton.Clicked += () => InvokeHidePanel();
        m_sendButton.Clicked += Send;
        m_field.Submitted += m_sendButton.Click;
        m_field.Changed += text => m_sendButton.IsInteractable = !string.IsNullOrWhiteSpace(text);
        m_field.Text = Data?.Draft ?? "";
        // An empty draft leaves the button off until something other than spaces is typed.
        m_sendButton.IsInteractable = m_field.Text != "";
        m_field.Select();
        base.ShowPanel(showInstant);
    }

    void Send()
    {
        // Both are locked first, so the text can't be changed or sent again while the panel is
        // hiding.
        m_sendButton.IsInteractable = m_field.IsInteractable = false;
        // Reported before hiding starts, because RateUsActions reads the message once the panel is
        // gone.
        Data?.EventFeedbackApplied(m_field.Text.Trim());
        InvokeHidePanel();
    }
}
