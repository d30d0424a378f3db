using Zarnock.Engine.Assets;
using Zarnock.Engine.Input;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Play;
using Zarnock.Game.Rewards;
using Zarnock.Game.Save;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Popups;
using Zarnock.LocalServices;
using Zarnock.Player;
using Zarnock.Testing;

namespace Zarnock.EndToEnd.Tests;

public sealed class CodeTests : IDisposable
{
    readonly TestFolder m_folder = new();

    public void Dispose() => m_folder.Dispose();

    [Fact]
    public void Progress_moves_to_another_computer_with_the_level_that_was_begun()
    {
        string code, board, file;
        using (var game = Start("old", level: 6))
        {
            game.StartLevel();
            for (var i = 0; i < 3; i++) game.TapRightLetter();
            game.Wait(1);
            board = game.BoardText;
            Open<SettingsProgressWidget>(game, PlayedGame.Find<EndlessGamePanel>()!.Node);
            game.Tap(game.WaitFor<ProgressTransferMenuPanel>().m_saveButton.Node);
            var copy = game.WaitFor<GetTransferPromocodePanel>().m_copyButton;
            game.WaitUntil(() => copy.IsInteractable, "for the code");
            game.Tap(copy.Node);
            (code, file) = (game.Host.Platform.Clipboard.Text, Assert.Single(Directory.GetFiles(LocalCodes.Folder)));
        }
        using (var game = Start("new", level: 4))
        {
            // What the player said to the notes on this computer is no progress.
            game.Container.Resolve<GdprModel>().Data.Declined = true;
            game.Container.Resolve<GdprModel>().Save();
            Directory.CreateDirectory(LocalCodes.Folder);
            File.Copy(file, Path.Combine(LocalCodes.Folder, Path.GetFileName(file)));
            Open<SettingsPromoCodeCategoryWidget>(game);
            game.Host.Platform.Clipboard.Text = $"{code}\n";
            game.Tap(game.WaitFor<EnterPromoCodePanel>().m_pasteButton.Node);
            game.Press(Key.Return);
            game.Tap(game.WaitFor<TransferSuccessPanel>().m_okButton.Node);
            Assert.True(game.Host.IsQuitting);
            Assert.NotEmpty(SaveUtils.GetSaveSnapshotFromString(File.ReadAllText(Assert.Single(Replaced()))).SaveStorageDataList);
        }
        // The first start takes it over, the second finds it in its own saves.
        for (var start = 0; start < 2; start++)
        {
            using var game = Start("new");
            Assert.Equal(6, game.Container.Resolve<EndlessStorageModel>().CurrentLevelNumber);
            Assert.False(File.Exists(ProgressTransfer.ReceivedPath));
            Assert.True(game.Container.Resolve<GdprModel>().Data.Declined);
            game.StartLevel();
            Assert.Equal(board, game.BoardText);
            Assert.Empty(game.Errors);
        }
    }

    [Fact]
    public void What_is_not_what_its_code_says_changes_nothing_and_a_gift_is_given_once()
    {
        using var game = Start("player", level: 6);
        var user = game.Container.Resolve<User>().SaveKey;
        Directory.CreateDirectory(LocalCodes.Folder);
        (string Code, string? Text)[] bad =
        [
            ("nobody knows/it", null), ("..", null), ("Tr1Sa", "no Base64"), ("Tr1Sb", "{}".CompressToBase64()),
            ("Tr1Sc", $$"""{ "SaveStorageDataList": [{ "Key": "{{user}}", "Data": "[broken" }] }""".CompressToBase64()),
            ("LV_a", "[]".CompressToBase64()), ("EMPTY", "[]".CompressToBase64()),
            ("DEBT", """[{ "RewardType": "Hint", "Value": -100 }]""".CompressToBase64()),
        ];
        Open<SettingsPromoCodeCategoryWidget>(game);
        foreach (var (code, text) in bad)
        {
            if (text is not null) File.WriteAllText(Path.Combine(LocalCodes.Folder, $"{code}.txt"), text);
            Enter(code);
            Assert.True(PlayedGame.Find<PromoCodeMessagePopupWidget>() is not null, code);
            var note = game.WaitFor<EnterPromoCodePanel>().m_transferNote;
            Assert.Equal(code.StartsWith(ProgressTransfer.CodePrefix), note.Node.ActiveInHierarchy && note.CleanText.ToString().Contains(Folders.Persistent));
            game.Wait(3);
        }
        Assert.False(File.Exists(ProgressTransfer.ReceivedPath));

        Enter("harbour");
        game.WaitFor<RewardPanel>();
        var gift = game.Container.Resolve<RewardModuleStorageModel>().Data;
        Assert.Equal((3, "HARBOUR"), (Assert.Single(gift.RewardDataList).Value, Assert.Single(gift.TakenCodes)));
        game.Host.Run(async () => Assert.Null(await game.Container.Resolve<PromoCodes>().TakeGift("HARBOUR")));
        Assert.Empty(game.Errors);

        void Enter(string code)
        {
            game.WaitFor<EnterPromoCodePanel>().m_field.Clear();
            game.Type(code);
            game.Press(Key.Return);
            game.Wait(0.5);
        }
    }

    [Fact]
    public void Whoever_loses_progress_by_the_gifts_of_codes_can_have_it_back()
    {
        string[] replaced;
        using (var game = Start("player", level: 48))
        {
            foreach (var (code, levels) in new[] { ("BACK", -1_000_000), ("AWAY", 1_000_000), ("AGAIN", -1_000_000) })
            {
                var reward = $$"""{ "RewardType": 101, "RewardId": "{\"endless_add_levels\": {{levels}}}" }""";
                Directory.CreateDirectory(LocalCodes.Folder);
                File.WriteAllText(Path.Combine(LocalCodes.Folder, $"{code}.txt"), $"[{reward}, {reward}, {reward}]".CompressToBase64());
                game.Host.Run(async () => Assert.NotNull(await game.Container.Resolve<PromoCodes>().TakeGift(code)));
                game.Container.Resolve<RewardModuleController>().CheckRewards();
                game.Wait(1);
                game.Tap(game.WaitFor<RewardPanel>().m_rewardGiftWidget.m_openButton.Node);
                game.WaitForMenu();
                Assert.NotEqual(48, game.Container.Resolve<EndlessStorageModel>().CurrentLevelNumber);
            }
            replaced = Replaced();
            Assert.Equal(3, replaced.Length);
        }
        File.Move(replaced[0], ProgressTransfer.ReceivedPath);
        using (var game = Start("player")) Assert.Equal(48, game.Container.Resolve<EndlessStorageModel>().CurrentLevelNumber);
    }

    [Fact]
    public void On_a_full_disk_no_code_counts_as_unknown()
    {
        using var game = Start("player", level: 6);
        string? code = null;
        game.Host.Run(async () => code = await game.Container.Resolve<ProgressTransfer>().Send());
        Open<SettingsPromoCodeCategoryWidget>(game);
        var promoPath = game.Container.Resolve<EndlessLevelLoaderPathCreator>().GetPromoPath("levels");
        foreach (var (entered, file) in new[] { (code!, ProgressTransfer.ReceivedPath), ("lv_bottle", promoPath) })
        {
            // No file can take the name of a folder.
            var folder = Directory.CreateDirectory(file + SafeFile.TemporarySuffix);
            var panel = game.WaitFor<EnterPromoCodePanel>();
            panel.m_field.Clear();
            game.Type(entered);
            game.Press(Key.Return);
            game.Wait(0.5);
            Assert.Null(PlayedGame.Find<PromoCodeMessagePopupWidget>());
            Assert.Contains("Is the disk full", panel.m_transferNote.CleanText.ToString());
            folder.Delete();
        }
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Quotes_from_a_code_come_after_the_one_that_was_begun_and_then_the_campaign_goes_on()
    {
        using var game = Start("player", level: 6);
        var campaign = game.Container.Resolve<EndlessStorageModel>().Data;
        campaign.CurrentLevelPointer.Value = 5;
        game.StartLevel();
        game.TapRightLetter();
        game.Wait(1);
        var begun = game.BoardText;
        game.Press(Key.Escape);
        game.WaitForMenu();
        Open<SettingsPromoCodeCategoryWidget>(game, PlayedGame.Find<EndlessMenuPanel>()!.Node);
        game.WaitFor<EnterPromoCodePanel>();
        game.Type("lv_bottle");
        game.Press(Key.Return);
        game.WaitFor<NotificationPopupPanel>();
        game.Wait(4);
        while (game.ScreenName != "menu") game.Press(Key.Escape);

        game.StartLevel();
        Assert.Equal(begun, game.BoardText);
        game.SolveLevel();
        game.GoOn();
        foreach (var saying in Sayings.In("code.bottle").Take(2))
        {
            game.StartLevel();
            Assert.Equal(Sayings.LettersOf(saying), Solution());
            game.SolveLevel();
            game.GoOn();
        }
        Assert.Equal(8, campaign.CurrentLevelPointer.Value);
        campaign.CurrentLevelPointer.Value = 11;
        game.StartLevel();
        Assert.Equal(Sayings.LettersOf(Sayings.In("campaign")[11]), Solution());
        Assert.Empty(game.Errors);

        string Solution() => string.Concat(LevelDataProvider.CurrentData!.GetCurrentLevelVariant()!.CurrentTextOriginal.Where(char.IsLetter));
    }

    PlayedGame Start(string computer, int? level = null)
    {
        var game = new PlayedGame(Path.Combine(m_folder.Path, computer));
        game.WaitForMenu();
        if (level is not null) game.Container.Resolve<EndlessStorageModel>().Data.CurrentLevelIndex.Value = level.Value - 1;
        return game;
    }

    /// <summary>The oldest first.</summary>
    static string[] Replaced() => [.. Directory.GetFiles(Path.GetDirectoryName(ProgressTransfer.ReceivedPath)!, "replaced *").Order(StringComparer.Ordinal)];

    static void Open<TRow>(PlayedGame game, Engine.Scenes.Node? screen = null) where TRow : SettingsCategoryWidget
    {
        game.Tap((screen?.FindBelow<SettingsButtonWidget>() ?? PlayedGame.Find<SettingsButtonWidget>()!).Node);
        game.Tap(game.WaitFor<TRow>().Node);
    }
}
