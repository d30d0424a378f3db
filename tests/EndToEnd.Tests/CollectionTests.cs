using System.ComponentModel;
using Halvane;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events;
using Zarnock.Game.Flow;
using Zarnock.Game.Ui;
using Zarnock.Player;

namespace Zarnock.EndToEnd.Tests;

public sealed class CollectionTests : FeatureTests
{
    static FooterCollectionButtonWidget Footer => PlayedGame.Find<FooterCollectionButtonWidget>()!;

    [Fact]
    public void It_says_when_it_opens_until_it_does()
    {
        Restart(solved: 4);
        Played.Tap(Footer.Node);
        Played.Wait(1);

        Assert.Equal(("Opens after 2 more levels", null), (Read(Footer.m_lockedBubbleWidget.m_messageText), PlayedGame.Find<CollectionPanel>()));
        Assert.True(Footer.m_lockedBubbleWidget.IsShowing);
        Played.Tap(Footer.Node, seconds: 0.3);
        Played.Wait(1);
        Assert.False(Footer.m_lockedBubbleWidget.IsShowing);
    }

    [Fact]
    public void Pictures_of_books_stand_by_year_and_those_of_other_events_by_their_number()
    {
        Restart(solved: 6);
        Get<EventSettingsConfig>().m_eventCategorySettingsList = [Category(EEventCategory.Regular, "kites", "winkles"), Category(EEventCategory.Special, "snow", "reefs")];
        Win("winkles", "Cockle", new(2026, 1, 1));
        Win("winkles", "Mussel", new(2026, 1, 5));
        Win("snow", "Sledge", new(2025, 1, 9));
        Win("reefs", "Lagoon", new(2025, 7, 1));
        Win("reefs", "Atoll", new(2026, 2, 1));

        Assert.Equal("winkles Mussel 05.01.2026 Cockle 01.01.2026 Still to come kites Still to come", Words(Open<RegularEventTabWidget>()));
        Assert.Equal("reefs 2025 Lagoon 01.07.2025 reefs 2026 Atoll 01.02.2026 snow 2025 Sledge 09.01.2025", Words(Open<SpecialEventTabWidget>()));

        Played.Tap(Open<RegularEventTabWidget>().FindName("winkles")!);
        Assert.Equal("winkles kites Still to come", Words(Open<RegularEventTabWidget>()));
    }

    [Fact]
    public void Enter_shows_a_picture_and_puts_it_back_and_the_keys_go_on_from_there()
    {
        Restart(solved: 6);
        Get<EventSettingsConfig>().m_eventCategorySettingsList = [Category(EEventCategory.Regular, "winkles")];
        Win("winkles", "Cockle", new(2026, 1, 1));
        Open<RegularEventTabWidget>();
        // The cross, the tabs, the heading, the picture.
        for (var step = 0; step < 4; step++) Played.Press(Key.DownArrow);
        Assert.Equal([true, false], [IsShown(), IsShown()]);
        Assert.Equal(Kit.Ink, EventSystem.Current!.SelectedNode!.FindName("Light")!.GetComponent<Shape>()!.BorderColor);
        Assert.True(IsShown());

        bool IsShown()
        {
            Played.Press(Key.Return);
            Played.Wait(1);
            return PlayedGame.Find<CollectionPictureView>() is not null;
        }
    }

    static EventCategorySettings Category(EEventCategory category, params string[] names) => new()
    {
        m_eventCategory = category,
        m_eventsSettings = [.. names.Select(name => new EventItemSettings { EventId = name, LocalizationItemList = [new() { ItemId = "title_key_1", LocalizationKey = name }] })],
    };

    static string Words(Node page) => string.Join(' ', page.FindAllBelow<GlyphoraBase>().Select(Read).Where(text => text != ""));

    void Win(string eventName, string title, DateTime date)
    {
        Get<CollectionPictureConfig>().AddPictureConfig(new() { Id = title, EventName = eventName, IllustrationTitle = title, IllustrationCollectionName = title });
        Get<CollectionController>().SaveCollectionPicture(new() { PictureId = title, ReceiveDate = date, EventYear = date.Year });
    }

    /// <summary>Each time anew from the menu.</summary>
    Node Open<T>() where T : BaseCollectionTabWidget
    {
        if (PlayedGame.Find<CollectionPanel>() is not null) Played.Press(Key.Escape);
        Played.Wait(1);
        Played.Tap(Footer.Node);
        Played.Wait(1);
        Played.Tap(PlayedGame.Find<T>()!.m_targetButton.Node);
        Played.Wait(1);
        return PlayedGame.Find<T>()!.m_pageRoot;
    }
}
