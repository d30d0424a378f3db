using Zarnock.Engine.Input;
using Zarnock.Game.Events;
using Zarnock.Game.Events.PictureClues;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Play.Keyboard;
using Zarnock.Player;

namespace Zarnock.EndToEnd.Tests;

public sealed class PictureClueTests() : FeatureTests("picture_clues_remote_data", "picture_clues_bundle_loader_data")
{
    static PictureClueModeStartButtonWidget Button => PlayedGame.Find<PictureClueModeStartButtonWidget>()!;

    /// <summary>What the menu says of the mode.</summary>
    static string Offer => Button.m_buttonRoot.ActiveSelf ? Read(Button.m_levelNumberText) : Button.m_lockedRoot.ActiveSelf ? Read(Button.m_lockedText) : "";

    string[] PicturedWords =>
        [.. Played.Field.GetWordsControllers().Where(word => word is PictureCluesWordController { HasPicture: true })
            .Select(word => word.GetDecryptedWordString().TrimEnd('.', ',').ToLowerInvariant())];

    [Theory]
    [InlineData(12, 0, "")]
    [InlineData(13, 0, "Picture 1")]
    [InlineData(19, 4, "Levels until more pictures: 6")]
    [InlineData(24, 4, "Levels until more pictures: 1")]
    [InlineData(25, 4, "Picture 5")]
    [InlineData(60, 12, "Picture 13")]
    [InlineData(480, 44, "")]
    public void The_campaign_unlocks_them_a_few_at_a_time(int solved, int pictures, string offer)
    {
        SetLevel(pictures);
        Restart(solved);
        Played.Wait(1);

        Assert.Equal(offer, Offer);
    }

    [Fact]
    public void The_first_is_announced_once_and_its_picture_goes_when_it_is_solved()
    {
        Restart(solved: 13);
        Played.Tap(Button.m_buttonRoot);
        Played.WaitUntil(() => PlayedGame.Find<PictureCluesAnnouncerPanel>() is not null, "for the announcement");
        Played.Wait(1);
        Played.Press(Key.Escape);
        Played.WaitForScreen("level");
        Assert.Equal(["kettle"], PicturedWords);

        var picture = PlayedGame.Find<PictureCluesGameplayWidget>()!.m_pictureCluesImage;
        while (!Played.Field.IsFieldCompleted()) Played.TapRightLetter();
        Played.Wait(0.5);
        Assert.False(picture.Sprite!.Texture.IsDestroyed, "The solved board lost its picture.");
        Played.SolveLevel();
        Assert.Equal("Picture 1", PlayedGame.Read(PlayedGame.Find<PictureCluesWinPanel>()!.Level.Title));
        // The next one is chosen where this one was.
        Played.TapNext();
        Played.WaitForMenu();
        Played.Wait(1);
        Assert.Equal(("Picture 2", 13), (Offer, Get<EndlessStorageModel>().Data.CurrentLevelIndex.Value));
        Assert.Equal((false, true), (Get<PictureCluesImageLoader>().IsLoaded("0-min"), Get<PictureCluesImageLoader>().IsLoaded("1-min")));

        StartLevel();
        Assert.Equal(["umbrella"], PicturedWords);
    }

    [Fact]
    public void Each_pictured_word_gets_its_numbers_when_it_is_solved_and_keeps_them_after_a_new_start()
    {
        SetLevel(12);
        Get<PictureCluesStorageModel>().Data.IsTutorialCompleted = true;
        Restart(solved: 60);
        StartLevel();
        Assert.Equal(["paper", "boat"], PicturedWords);

        var paper = Played.Field.GetWordsControllers().First(word => word is PictureCluesWordController { HasPicture: true });
        Assert.All(paper.Cells, cell => Assert.False(cell.m_cipherController.Node.ActiveSelf));
        while (!paper.IsCompleted()) Played.TapRightLetter();
        Played.Wait(2);
        Assert.All(paper.Cells, cell => Assert.True(cell.m_cipherController.Node.ActiveSelf));
        Assert.Contains(paper.Cells, cell => cell.CanHighlight());
        Played.TapRightLetter();
        var keys = Keys();

        // A level that was begun stays open, whatever the campaign says.
        Restart(solved: 13);
        StartLevel();
        Assert.Equal(["boat"], PicturedWords);
        Assert.Equal(keys, Keys());

        static string Keys() => string.Join(' ', PlayedGame.Find<BaseKeyboardController>()!.KeyboardButtons.Select(key => $"{key.Symbol} {key.KeyboardSymbolStatus}"));
    }

    [Theory, InlineData(true), InlineData(false)]
    public void A_level_that_was_changed_begins_anew_without_the_tokens_that_were_taken_from_it(bool isSeenOnMenu)
    {
        Get<PictureCluesStorageModel>().Data.IsTutorialCompleted = true;
        SetLevel(0);
        Restart(solved: 13);
        StartLevel();
        var save = Get<LevelsSaveStorageModel>().Data.SaveLevelsData.Values.Single();
        var run = new EventStorageData { EventName = "Constellations", EndDateTime = DateTime.MaxValue, IgnoreSchelude = true, MaxCurrency = 100 };
        run.TryAddCurrency(save.LevelID, 3);
        Get<EventsStorageModel>().Data.Events.Add(run);
        Played.TapRightLetter();
        if (isSeenOnMenu) save.LevelTextEncrypted = "An older text";
        Played.Press(Key.Escape);
        Played.WaitForMenu();
        Played.Wait(1);
        save.LevelTextEncrypted = "An older text";
        StartLevel();
        Assert.Equal(0, run.GetClaimedCurrency(save.LevelID));
    }

    [Fact]
    public void A_level_without_its_picture_is_not_offered_until_that_has_come()
    {
        Get<PictureCluesStorageModel>().Data.IsTutorialCompleted = true;
        SetLevel(0);
        Restart(solved: 13);
        StartLevel();
        Played.Server.IsOnline = false;
        Played.SolveLevel();
        Played.GoOn();
        Played.Wait(5);
        Assert.Equal(("", true), (Offer, Button.m_noLevelsRootBaseWidget.Node.ActiveSelf));

        Played.Server.IsOnline = true;
        Played.WaitUntil(() => Offer == "Picture 2", "for the next attempt", seconds: 40);
    }

    void SetLevel(int index)
    {
        Get<PictureCluesStorageModel>().Data.CurrentLevelIndex = index;
        Get<PictureCluesStorageModel>().Save();
    }

    void StartLevel()
    {
        Played.Tap(Button.m_buttonRoot);
        Played.WaitForScreen("level");
    }

    [Fact]
    public void A_lesson_shows_the_way_to_the_first_and_then_popups_come_again()
    {
        Forget(PicturesLessonTemplate.Id);
        Restart(solved: 13);
        Played.FollowLessons();
        Played.Wait(1);

        Assert.Equal(("Picture 1", false), (Offer, Button.IsReadyToShowTutorial));
    }
}
