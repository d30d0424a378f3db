using Zarnock.Engine.Loop;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Services;

public enum PrivacyPolicyLink
{
    PrivacyPolicy = 0,
    TermsOfUse = 1,
}

public interface IPrivacyPolicyController
{
    /// <summary>Ends when the player has accepted.</summary>
    /// <param name="linkClicked">Hears of each page that he opens meanwhile.</param>
    Task DisplayPopup(Action<PrivacyPolicyLink> linkClicked, CancellationToken token);
}

/// <summary>Where the links lead is told by the settings alone, never by a translation.</summary>
abstract class PrivacyPolicyController(UIManager uiManager, PrivacyPolicyConfig config, PrivacyPolicyLabelProvider labels, GameHost host, bool hasToggle)
    : IPrivacyPolicyController
{
    public Task DisplayPopup(Action<PrivacyPolicyLink> linkClicked, CancellationToken token) => uiManager.AskAtStart<PrivacyPolicyView>(new PrivacyPolicyViewData
    {
        Header = labels.GetHeaderLabel(),
        Explanation = labels.GetExplanationLabel(),
        ToggleHint = hasToggle ? labels.GetToggleHintLabel() : null,
        IsAccepted = !hasToggle || config.Policy.ToggleDefaultValue,
        Confirm = labels.GetConfirmButtonLabel(),
        LinkClicked = link =>
        {
            linkClicked(link);
            host.Platform.Opener.Open(link == PrivacyPolicyLink.PrivacyPolicy ? config.PrivacyPolicyUrl : config.TermsOfUseUrl);
        },
    }, token);
}

sealed class CanvasPrivacyPolicyController(UIManager uiManager, PrivacyPolicyConfig config, PrivacyPolicyLabelProvider labels, GameHost host)
    : PrivacyPolicyController(uiManager, config, labels, host, hasToggle: true);

/// <summary>A desktop's own message boxes can't hold links, so the game draws this one, too.</summary>
sealed class NativePrivacyPolicyController(UIManager uiManager, PrivacyPolicyConfig config, PrivacyPolicyLabelProvider labels, GameHost host)
    : PrivacyPolicyController(uiManager, config, labels, host, hasToggle: false);
