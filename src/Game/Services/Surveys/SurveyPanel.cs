/*
 * Shows the popup of one survey and handles the player's choice. ShowPanel fills the texts from
 * the survey and records the showing; both buttons then lead to Answer. Answer opens the page if
 * asked, records that in the model, and either closes the panel or passes on to the reward, in
 * which case the closing is announced only after the gift.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Platform;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Analytics;
using Zarnock.Game.App;
using Zarnock.Game.Meta;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Services;

public sealed class SurveyPanelData(SurveyParameters survey) : UIPanelData
{
    public SurveyParameters Survey => survey;
}

/// <summary>Invites the player to a page with questions. Its thanks come as a gift, which is kept even if the player never comes back from the page.</summary>
public sealed class SurveyPanel : StackablePanelWithData<SurveyPanelData>
{
    [Wired] internal Glyphora m_titleSource = null!, m_descriptionSource = null!, m_buttonTextSource = null!, m_hintsText = null!;
    [Wired] internal Node m_image = null!, m_hints = null!;
    [Wired] internal Button m_surveyButton = null!, m_closeButton = null!;

    [Inject] SurveyDataModel Model { get; set; } = null!;
    [Inject] IAnalytics Analytics { get; set; } = null!;
    [Inject] GetItemAnalyticsService GetItemAnalytics { get; set; } = null!;
    [Inject] RewardModuleController Rewards { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        if (Data?.Survey is { } survey) Show(survey);
        base.ShowPanel(showInstant);
    }

    void Show(SurveyParameters survey)
    {
        m_surveyButton.Clicked += () => Answer(survey, opens: true);
        m_closeButton.Clicked += () => Answer(survey, opens: false);
        (m_image.ActiveSelf, m_hints.ActiveSelf) = (survey.UseImage, survey.HintsCount > 0);
        (m_titleSource.Text, m_descriptionSource.Text, m_buttonTextSource.Text) = (Read(survey.TitleText), Read(survey.DescriptionText), Read(survey.ButtonText));
        m_hintsText.Text = Terms.Translate("You will get", survey.HintsCount);
        // Counted and saved as the popup appears, not when it is answered, so the limit and the
        // cooldown in SurveyProvider hold even if the player quits with the popup open.
        Model.MarkSurveyAsShown(survey.SurveyId);
        Model.Save();

        // English is better than an empty button.
        static string Read(List<LocalizedText>? texts) => texts.GetText(Terms.CurrentLanguage) is { Length: > 0 } text ? text : texts.GetText(nameof(SystemLanguage.English));
    }

    /// <summary>A page that can't be opened counts as no answer.</summary>
    void Answer(SurveyParameters survey, bool opens)
    {
        // Both buttons are locked first, so a second click can't answer again and give the hints
        // twice.
        m_surveyButton.IsInteractable = m_closeButton.IsInteractable = false;
        // The link is tried only for the survey button, as && stops at a false opens.
        var isApplied = opens && GameHost.Current.Platform.Opener.Open(survey.SurveyLink);
        // Equal when the page opened (true, true) or the player closed the popup (false, false). A
        // page that failed to open (false, true) sends no event.
        if (isApplied == opens) Analytics.CustomEvent("popup_action", new() { ["popup_link_id"] = survey.SurveyId, ["action"] = opens ? "link_clicked" : "closed" });
        if (isApplied)
        {
            Model.MarkSurveyAsApplied(survey.SurveyId);
            Model.Save();
        }
        // Without an opened page or without hints there is no gift to wait for, so the panel
        // closes at once.
        if (!isApplied || survey.HintsCount < 1)
        {
            OnClosePanel(EStackablePanelCloseAction.Close);
            return;
        }
        var hints = new RewardData { RewardType = RewardType.Hint, Value = survey.HintsCount };
        // The next popup waits until the gift is opened.
        Rewards.ShowRewards([hints], () => StackablePanelData?.FireClosedEvent(EStackablePanelCloseAction.Close));
        GetItemAnalytics.SendGetItemAnalyticsEvent(hints, "free", "survey");
        // Only hides the panel. The closed event is left to the reward's callback above; closing
        // here as well would let the next popup in too early.
        InvokeHidePanel();
    }
}
