/*
 * Asks for consent through a popup and keeps the answer in the preferences, where Reset deletes
 * it.
 */
using Zarnock.Engine.Assets;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.LocalServices;

/// <summary>Asks with a popup of the game's own, and only once.</summary>
sealed class LocalConsent(UIManager uiManager) : IConsentService
{
    const string AnswerKey = "consent_answer";

    public void Reset() => Preferences.Delete(AnswerKey);

    public async Task<ConsentStatus> ShowFormIfRequired(IReadOnlyList<string> testDevices, CancellationToken token)
    {
        var form = new ConsentFormPanelData { Answer = (ConsentStatus)Preferences.GetInt(AnswerKey) };
        // The form carries the answer both ways: the popup is skipped if one is stored, and
        // otherwise its result is read back from the same object. If the wait throws, nothing is
        // stored.
        if (form.Answer == ConsentStatus.Unanswered) await uiManager.AskAtStart<ConsentFormPanel>(form, token);
        Preferences.SetInt(AnswerKey, (int)form.Answer);
        return form.Answer;
    }
}
