using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Services;

public sealed class PrivacyPolicyViewData : UIPanelData
{
    public required string Header { get; init; }
    public required PrivacyPolicyExplanationParser.Result Explanation { get; init; }

    /// <summary>Null leaves the switch out.</summary>
    public required string? ToggleHint { get; init; }
    public required bool IsAccepted { get; init; }
    public required string Confirm { get; init; }
    public required Action<PrivacyPolicyLink> LinkClicked { get; init; }
}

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
        m_acceptToggle.Node.Parent!.ActiveSelf = texts.ToggleHint is not null;
        m_confirmButton.IsInteractable = m_acceptToggle.IsOn = texts.IsAccepted;
        m_acceptToggle.ValueChanged += OnToggled;
        m_confirmButton.Clicked += () => Press(null);
        foreach (var link in Enum.GetValues<PrivacyPolicyLink>())
            m_explanationLabel.Node.Add(new ClickableLink(m_explanationLabel, texts.Explanation.RangeOf(link), () => texts.LinkClicked(link)));
    }

    /// <summary>For a player without a mouse, Enter first sets the switch, and then presses the button.</summary>
    public override void Tick()
    {
        if (!m_acceptToggle.IsOn && EventSystem.Current is { SelectedNode: null } events) events.Select(m_acceptToggle.Node);
    }

    void OnToggled(bool isOn)
    {
        m_confirmButton.IsInteractable = isOn;
        if (isOn) EventSystem.Current?.Select(m_confirmButton.Node);
    }
}

/// <summary>Some words of a text that stand out, and can be clicked.</summary>
sealed class ClickableLink(Glyphora label, (int Start, int End) range, Action clicked) : Component
{
    protected override void OnAwake()
    {
        label.RaycastTarget = true;
        label.Styles.Add(Style.Range(new ColorModifier { Color = (Color32)Kit.Teal }, range.Start, range.End));
        label.Styles.Add(Style.Range(new BoldModifier(), range.Start, range.End));
        label.TextClicked += OnClicked;
    }

    void OnClicked(TextPointerEvent click)
    {
        if (click.Hit is { hit: true, cluster: var place } && place >= range.Start && place < range.End) clicked();
    }
}

sealed class PrivacyPolicyViewTemplate : Template<PrivacyPolicyView>
{
    protected override Node Build(PrivacyPolicyView view)
    {
        var (title, accept) = (Kit.Title(""), Kit.SwitchRow("", out view.m_acceptToggle));
        (view.m_headerLabel, view.m_toggleHintLabel) = (title.GetComponent<Glyphora>()!, accept.FindBelow<Glyphora>(inactive: true)!);
        return Kit.BadgePopup(view, Kit.Badge("book", Kit.Teal),
            title,
            Kit.Message(out view.m_explanationLabel, size: 40),
            accept,
            Kit.MainButton(UiRect.Box(100, 170), out view.m_confirmButton, Kit.ButtonText("", out view.m_confirmLabel, size: 56))).OverLoadingScreen(view);
    }
}
