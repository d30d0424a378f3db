/*
 * Carries the finished texts, the starting state and the link callback from the controller to
 * PrivacyPolicyView.
 */
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Services;

public sealed class PrivacyPolicyViewData : UIPanelData
{
    public required string Header { get; init; }
    public required PrivacyPolicyExplanationParser.Result Explanation { get; init; }

    /// <summary>Null leaves the switch out.</summary>
    public required string? ToggleHint { get; init; }
    /// <summary>
    /// Must be true without a switch, or the button could not be enabled.
    /// </summary>
    public required bool IsAccepted { get; init; }
    public required string Confirm { get; init; }
    public required Action<PrivacyPolicyLink> LinkClicked { get; init; }
}
