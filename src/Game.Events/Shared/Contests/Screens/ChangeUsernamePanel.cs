/*
 * Lets the player edit the name given in the panel data and passes the result to the callback
 * given there, so storing it is up to whoever opened the panel. Submitting the field and pressing
 * save take the same path, while the close button only hides the panel.
 */
using Zarnock.Engine;
using Zarnock.Engine.Input;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Shared;

public sealed class ChangeUsernamePanelData(string currentName, Action<string> eventNameChanged) : UIPanelData
{
    public string CurrentName => currentName;
    public Action<string> EventNameChanged => eventNameChanged;
}

/// <summary>Asks what the player wants to be called in tournaments. No name changes nothing.</summary>
public sealed class ChangeUsernamePanel : UiPanelAnimated<ChangeUsernamePanelData>
{
    [Wired] internal TextField m_textEditable = null!;
    [Wired] internal UIButtonWidget m_closeButton = null!, m_saveButton = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        m_textEditable.Text = Data?.CurrentName ?? "";
        m_textEditable.Submitted += OnUserNameChanged;
        m_saveButton.AddListener(OnUserNameChanged);
        m_closeButton.AddListener(() => InvokeHidePanel());
        EventSystem.Current?.Select(m_textEditable.Node);
    }

    void OnUserNameChanged()
    {
        // Trimming comes before the length check, so a name of three spaces has length 0: the
        // callback is skipped, but the panel still hides.
        if (m_textEditable.Text.Trim() is { Length: > 0 } name) Data?.EventNameChanged(name);
        InvokeHidePanel();
    }
}
