/*
 * Fills the popup from its data and lets the confirm button work only while the switch is on.
 * Initialize copies the texts, sets the first state and then hooks the handlers. From there
 * OnToggled keeps the button in step with the switch, and Tick brings a lost focus back to it.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Input;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Services;

/// <summary>Asks the player to accept the policy and the terms of use. There is no way past it.</summary>
public sealed class PrivacyPolicyView : UIMessageBoard<PrivacyPolicyViewData>
{
    [Wired] internal Glyphora m_headerLabel = null!, m_explanationLabel = null!, m_toggleHintLabel = null!, m_confirmLabel = null!;
    [Wired] internal Switch m_acceptToggle = null!;
    [Wired] internal Button m_confirmButton = null!;

    public override void Initialize(UIPanelData? data)
    {
        base.Initialize(data);
        if (Data is not { } texts) return;
        (m_headerLabel.Text, m_explanationLabel.Text, m_toggleHintLabel.Text, m_confirmLabel.Text) =
            (texts.Header, texts.Explanation.Message, texts.ToggleHint ?? "", texts.Confirm);
        // The parent is hidden, not just the switch, so what shares its row goes too.
        m_acceptToggle.Node.Parent!.ActiveSelf = texts.ToggleHint is not null;
        // Set before ValueChanged is hooked, so the first value doesn't run OnToggled and move the
        // focus.
        m_confirmButton.IsInteractable = m_acceptToggle.IsOn = texts.IsAccepted;
        m_acceptToggle.ValueChanged += OnToggled;
        m_confirmButton.Clicked += () => Press(null);
        foreach (var link in Enum.GetValues<PrivacyPolicyLink>())
            m_explanationLabel.Node.Add(new ClickableLink(m_explanationLabel, texts.Explanation.RangeOf(link), () => texts.LinkClicked(link)));
    }

    /// <summary>For a player without a mouse, Enter first sets the switch, and then presses the button.</summary>
    public override void Tick()
    {
        // Without a switch IsOn is true from the start, so the hidden one is not selected here. A
        // node that the player has selected himself is left alone.
        if (!m_acceptToggle.IsOn && EventSystem.Current is { SelectedNode: null } events) events.Select(m_acceptToggle.Node);
    }

    void OnToggled(bool isOn)
    {
        m_confirmButton.IsInteractable = isOn;
        if (isOn) EventSystem.Current?.Select(m_confirmButton.Node);
    }
}
