/*
 * Shows the tester the sets of definitions and hands his choice back through the data object that
 * the popup was opened with. The template's Build has to set m_card before Initialize fills it
 * with buttons; a press writes the url into SelectedUrl, which GrowthbookWaiterDebug reads after
 * the popup.
 */
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Services;

public sealed class GrowthbookDebugPanelData : UIPanelData
{
    public GrowthbookUrl UrlProd { get; init; } = new();
    public List<GrowthbookUrl> UrlsDev { get; init; } = [];
    public string SelectedUrl { get; set; } = "";
}

/// <summary>A button for each set of definitions, those of the players first.</summary>
public sealed class GrowthbookDebugPopup : UIMessageBoard<GrowthbookDebugPanelData>
{
    [Wired] internal Node m_card = null!;

    public override void Initialize(UIPanelData? data)
    {
        base.Initialize(data);
        if (Data is not { } choice) return;
        foreach (var url in choice.UrlsDev.Prepend(choice.UrlProd))
        {
            // GrowthbookUrl defines no equality, so this compares references: a development entry
            // with the same address still gets a plain button.
            m_card.Add(url == choice.UrlProd ? Kit.MainButton($"{url}", out var button) : Kit.PlainButton($"{url}", out button));
            button.Clicked += () => Press(new(Action: () => choice.SelectedUrl = url.Url));
            m_defaultButton ??= button;
        }
    }
}

sealed class GrowthbookDebugPopupTemplate : Template<GrowthbookDebugPopup>
{
    protected override Node Build(GrowthbookDebugPopup popup)
    {
        var root = Kit.BadgePopup(popup, Kit.Badge("flag", Kit.Plum), Kit.Title("Feature flags"), Kit.Note("Which definitions is the game to use?"));
        popup.m_card = root.FindName("Card")!;
        return root.OverLoadingScreen(popup);
    }
}
