/*
 * Lists the active languages, keeps the player's pick and passes it on for confirmation. ShowPanel
 * makes one LanguageItemWidget per language, and a click on one leads to Select, which moves the
 * mark but saves nothing. ApplyChanges compares the pick with the saved language and opens
 * ChangeLanguageConfirmPanel if they differ. The language itself is changed there, so closing this
 * panel leaves it as it was.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Services;

/// <summary>Lets the player choose a language. Another than the present one is then asked for once more.</summary>
public sealed class ChangeLanguagePanel : UIPanelAnimated
{
    [Wired] internal Node m_contentParent = null!;
    [Wired] internal Button m_applyButton = null!, m_closeButton = null!;
    internal readonly List<LanguageItemWidget> m_spawnedItems = [];

    /// <summary>
    /// Only a pick so far; the language in force is the one in Storage.
    /// </summary>
    string m_selectedLanguage = "";

    [Inject] LocalizationModuleProvider Provider { get; set; } = null!;
    [Inject] LocalizationStorageModel Storage { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        m_closeButton.Clicked += () => InvokeHidePanel();
        m_applyButton.Clicked += ApplyChanges;
        foreach (var language in Provider.GetListActiveLanguages())
        {
            // Language takes the enum's name, such as "German", the form in which SavedLanguage is
            // kept, so the two can be compared as text. The label shows the language's own name
            // for itself.
            var item = Template.Of<LanguageItemTemplate>().Create();
            (item.Language, item.m_languageText.Text) = (language.Language.ToString(), language.NativeLanguageName);
            item.m_targetButton.Clicked += () => Select(item.Language);
            m_contentParent.Add(item.Node);
            m_spawnedItems.Add(item);
        }
        // Comes after the loop, because Select marks only items already in m_spawnedItems.
        Select(Storage.Data.SavedLanguage);
        base.ShowPanel(showInstant);
    }

    void Select(string language)
    {
        m_selectedLanguage = language;
        // Goes through the whole list, so the earlier mark is cleared in the same pass that sets
        // the new one.
        foreach (var item in m_spawnedItems) item.SetSelected(item.Language == language);
    }

    void ApplyChanges()
    {
        // The panel closes in either case; with the language unchanged, nothing follows.
        InvokeHidePanel();
        if (m_selectedLanguage == Storage.Data.SavedLanguage) return;
        var question = new ChangeLanguageConfirmPanelData { CurrentLanguage = Storage.Data.SavedLanguage, SelectedLanguage = m_selectedLanguage };
        // Where the node has a WayBack, the question is shown through it, without waiting for its
        // end; otherwise UIManager shows it directly.
        if (Node.GetComponent<WayBack>() is { } wayBack) wayBack.ShowNext<ChangeLanguageConfirmPanel>(UIManager, question).Forget();
        else UIManager.ShowPanel<ChangeLanguageConfirmPanel>(question);
    }
}

public sealed class LanguageItemWidget : Component
{
    [Wired] internal Button m_targetButton = null!;
    [Wired] internal Glyphora m_languageText = null!;
    [Wired] internal Node m_selectedRoot = null!;

    public string Language { get; set; } = "";

    public void SetSelected(bool isSelected) => (m_selectedRoot.ActiveSelf, m_languageText.Color) = (isSelected, isSelected ? Kit.Teal : Kit.Ink);
}

sealed class LanguageItemTemplate : Template<LanguageItemWidget>
{
    /// <summary>
    /// The label stops 110 short of the right edge to leave room for the check mark, which is 52
    /// wide and anchored on that side.
    /// </summary>
    protected override Node Build(LanguageItemWidget item) => new Node("Language", rect: UiRect.Box(100, 112))
    {
        item, new TouchArea(), (item.m_targetButton = new() { Transition = ControlTransition.None }),
        (item.m_selectedRoot = Kit.Box(UiRect.Fill(), Kit.PaleTeal, 36, Kit.Icon("check", UiRect.Box(52, 52, -36, anchor: Anchor.Right), Kit.Teal))),
        Kit.Text("", 46, out item.m_languageText, FontWeight.SemiBold, rect: UiRect.Fill(left: 40, right: 110), alignment: HorizontalAlignment.Left),
    }.Lit(36);
}
