/*
 * Builds the node tree of the settings panel and wires its fields. Build makes the rows in their
 * order, collects their widgets for the panel to initialize, and puts title, rows and buttons into
 * a popup. Switch and Link make the pressable rows, both on top of Row, which draws icon and name;
 * TextSize makes the one row with a choice of its own. What a row does lies in its widget class,
 * not here.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Screens;

sealed class SettingsPanelTemplate : Template<SettingsPanel>
{
    /// <summary>
    /// The width of one size button and of the frame around the chosen one, which must match.
    /// </summary>
    const float SizeWidth = 130;

    protected override Node Build(SettingsPanel panel)
    {
        var home = Kit.PlainButton("play.leave_to_menu", out _).With(out panel.m_homeButton);
        Node[] rows =
        [
            Switch<SettingsSoundCategoryWidget>("sound", "settings.sound", out _),
            Switch<SettingsMusicCategoryWidget>("music", "settings.music", out _),
            Switch<SettingsVibrationsCategoryWidget>("vibration", "settings.touch", out _),
            Switch<SettingsNotificationsCategoryWidget>("bell", "settings.notifications", out _),
            Link<SettingsNoAdsCategoryWidget>("no-notices", "shop.no_ads", out _),
            Link<IdfaSettingsWidget>("bulb", "", out _),
            TextSize(panel.m_textSizeWidget = new()),
            Link<SettingsChangeLanguageCategoryWidget>("globe", "settings.language", out _),
            Link<SettingsFakeLanguageCategoryWidget>("globe", "settings.language", out _, End("lock")),
            Link<SettingsHowToPlayCategoryWidget>("info", "settings.how_to_play", out _),
            Link<SettingsProgressWidget>("share", "settings.progress", out _),
            Link<SettingsPromoCodeCategoryWidget>("gift", "settings.promo_code", out _),
            Link<SettingsHelpCategoryWidget>("question", "settings.support", out _),
            Link<SettingsButtonLinkWidget>("lock", "settings.privacy", out var privacy),
            Link<SettingsButtonLinkWidget>("book", "settings.terms", out var terms),
        ];
        (privacy.m_urlType, terms.m_urlType) = (SettingsUrlType.PrivacyPolicyUrl, SettingsUrlType.TermsOfUseUrl);
        // OfType also drops nulls, so a row without such a widget is left out and the panel
        // needn't check. A new row with one is initialized without further wiring.
        panel.m_settingsCategoryWidgets = [.. rows.Select(row => row.GetComponent<SettingsCategoryWidget>()).OfType<SettingsCategoryWidget>()];
        // The panel shows these only when opened from a level, so a menu offers no way home.
        panel.pauseSceneObjects = [home];
        var root = Kit.Popup(panel,
            [Kit.Title("common.settings"), .. rows, new("Gap", rect: UiRect.Box(100, 0)), Kit.MainButton("common.continue", out var button).With(out panel.continueButton), home]);
        panel.continueButton.Node.Add(new BackKey(button));
        root.Add(panel.m_settingsPanelBannerDisplayWidget = new());
        panel.m_defaultButton = button;
        // Relies on the popup's first child being the one with the shape to tint; a node put
        // before it would break this.
        panel.m_fadeSource = root.Children[0].GetComponent<Shape>()!;
        return root;
    }

    /// <summary>
    /// A link row with a switcher where the arrow would be. The widget must get its switcher here,
    /// since its Initialize sets the switcher to the current state.
    /// </summary>
    static Node Switch<T>(string icon, string name, out T widget) where T : SettingsSwitchCategoryWidget, new()
    {
        var row = Link(icon, name, out widget, SwitcherWidget.Create(UiRect.Box(150, 84, anchor: Anchor.Right), out var switcher));
        widget.m_switcherWidget = switcher;
        return row;
    }

    static Node Link<T>(string icon, string name, out T widget) where T : SettingsCategoryWidget, new() => Link(icon, name, out widget, End("chevron-right"));

    static Node End(string icon) => Kit.Icon(icon, UiRect.Box(48, 48, -8, anchor: Anchor.Right), Kit.SoftInk);

    /// <summary>
    /// Touch area and button lie on the row itself, so it can be pressed across its width and not
    /// just at its end.
    /// </summary>
    static Node Link<T>(string icon, string name, out T widget, Node end) where T : SettingsCategoryWidget, new()
    {
        var row = Row(icon, name);
        row.Add(new TouchArea());
        row.Add(new Button { Transition = ControlTransition.None });
        row.Add(end);
        return row.Lit(32, reach: 28).With(out widget);
    }

    static Node TextSize(TextSizeWidget widget)
    {
        (string Id, string Name, float Size)[] sizes = [("x1", "x1", 40), ("x2", "x2", 58)];
        var row = Row("quill", "settings.text_size");
        row.Add(widget);
        // The widget and the Frame node below share this rect, so the widget can move the frame to
        // the chosen size.
        widget.m_borderTransform = UiRect.Box(SizeWidth, 84, anchor: Anchor.Left);
        // Two sizes make a track of 2 * 130 = 260; a third entry in the list would widen it to
        // 390.
        var choice = new Node("Sizes", rect: UiRect.Box(SizeWidth * sizes.Length, 84, anchor: Anchor.Right))
        {
            new Shape { Color = Kit.Track, Corners = Corners.Round, RaycastTarget = false },
            new Node("Frame", rect: widget.m_borderTransform) { new Shape { Color = Kit.Teal, Corners = Corners.Round, RaycastTarget = false } },
        };
        // The spread runs the Select at once, which matters because its body also adds the buttons
        // to the track. They start at i * 130, so at 0 and 130.
        widget.m_sizeButtons = [.. sizes.Select((size, i) =>
        {
            var item = new SizeTextItem { m_sizeId = size.Id, m_name = size.Name };
            var button = new Button { Transition = ControlTransition.None };
            item.m_sizeButton = new UIButtonWidget { m_targetButton = button };
            choice.Add(new Node(size.Name, rect: UiRect.Box(SizeWidth, 84, i * SizeWidth, anchor: Anchor.Left))
            {
                item, new TouchArea(), button, item.m_sizeButton, Kit.Text("A", size.Size, out item.m_multiplayerText, FontWeight.Bold),
            }.Lit(Corners.Round));
            return item;
        })];
        row.Add(choice);
        return row;
    }

    /// <summary>
    /// The name serves both as the node's name and as the text. Its margins keep clear of what
    /// stands beside it: 92 on the left for an icon of 56, 170 on the right for a switcher of 150.
    /// </summary>
    static Node Row(string icon, string name) => new(name, rect: UiRect.Box(100, 96))
    {
        Kit.Icon(icon, UiRect.Box(56, 56, anchor: Anchor.Left), Kit.Teal),
        Kit.Text(name, 44, FontWeight.SemiBold, rect: UiRect.Fill(left: 92, right: 170), alignment: Halvane.HorizontalAlignment.Left).OneLine(),
    };
}
