using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;
using Zarnock.Game.Events;
using Zarnock.Game.Events.Excavation;
using Zarnock.Game.Events.Leagues;
using Zarnock.Game.Events.Solitaire;
using Zarnock.Game.Events.ThematicForCurrency;
using Zarnock.Game.Features.Offers;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Rewards;
using Zarnock.Game.Save;
using Zarnock.Game.Services;
using Zarnock.Game.Tests.App;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Testing;

namespace Zarnock.Game.Tests.Save;

/// <summary>The real game's saves. A game that is disposed without quitting has been ended by force: it writes nothing more.</summary>
public sealed class WholeGameTests : IDisposable
{
    readonly TestFolder m_folder = new();

    public void Dispose() => m_folder.Dispose();

    [Theory]
    [InlineData("""{"CurrentLevelNumber":12,"CurrentLevelIndex":{"Value":11}}""", 12)]
    [InlineData("""{"CurrentLevelNumber":""", 1)]
    public void The_progress_of_an_earlier_version_is_taken_over_for_good(string old, int level)
    {
        File.WriteAllText(m_folder["preferences.json"], System.Text.Json.JsonSerializer.Serialize(new Dictionary<string, string> { ["Zarnock.User"] = old }));
        for (var start = 0; start < 2; start++)
        {
            using var game = new StartedGame(m_folder);
            game.UntilMenu();
            Assert.Equal((level, 1), (game.Container.Resolve<User>().Data.CurrentLevelNumber, Preferences.GetInt("UserProgressMigrated")));
        }
    }

    [Fact]
    public void A_command_from_outside_is_not_carried_out_again_after_a_sudden_end()
    {
        for (var start = 0; start < 2; start++)
        {
            using var game = new StartedGame(m_folder);
            OfferCommand(game);
            game.UntilMenu();
            Assert.Equal(100, game.Container.Resolve<HintStorageModel>().Data.HintCount);
        }
    }

    [Theory, InlineData(true), InlineData(false)]
    public void What_was_given_or_bought_is_still_there_after_a_sudden_end(bool isBought)
    {
        List<(RewardType Type, string Id, Func<Container, int> Count)> kinds =
        [
            (RewardType.Life, "", static game => game.Resolve<EnergyController>().CurrentEnergyCount),
            (RewardType.Money, "", static game => (int)game.Resolve<User>().CoinsCount),
            (RewardType.Hint, "", static game => game.Resolve<HintStorageModel>().Data.HintCount),
            (RewardType.SkipIt, "", static game => game.Resolve<ISkipItsCounter>().SkipItsCountReactive.CurrentValue),
            (RewardType.NoAds, "", static game => game.Resolve<INoAdsProcessor>().NoAds ? 3 : 0),
            (RewardType.Picture, "stars_kettle", static game => game.Resolve<CollectionController>().HasPicture("stars_kettle") ? 3 : 0),
            (RewardType.LevelProgress, """{"endless_add_levels": 3}""", static game => game.Resolve<EndlessStorageModel>().CurrentLevelNumber),
            (RewardType.EventCurrency, "Constellations", static game => game.Resolve<EventsStorageModel>().Data.Events.Sum(run => run.GetCurrentCurrencyCount())),
            (RewardType.TournamentCurrency, "WeeklyTournament", static game => game.Resolve<WeeklyTournamentModel>().Player.Score),
            (RewardType.ThematicCurrency, "", static game => game.Resolve<IThematicCurrencyCounter>().CurrencyCountReactive.CurrentValue),
            (RewardType.WordsExcavationCurrency, "", static game => game.Resolve<WordsExcavationDataModel>().CurrencyCount),
            (RewardType.SolitaireHint, "DeckUndo", static game => game.Resolve<SolitaireEventStorageModel>().GetHintsCount(SolitaireHintType.DeckUndo)),
        ];
        kinds.RemoveAll(kind => isBought ? kind.Type is not (RewardType.Life or RewardType.Money or RewardType.Hint or RewardType.SkipIt) : kind.Type is RewardType.Money);
        List<(RewardType Type, int Count)> before;
        using (var game = Start())
        {
            // The cards of a pack are drawn: the tests of the album look after them.
            var given = game.Container.ResolveAll<RewardBehaviourBinding>().Select(static binding => binding.RewardType).Except([RewardType.AlbumPack]);
            if (!isBought) Assert.Equal(given.Order(), kinds.Select(static kind => kind.Type).Order());
            before = Count(game);
            // Records without a file of their own are written with any other.
            foreach (var model in game.Container.ResolveAll<DataModel>()) model.Save();
            game.Host.Run(SaveUtils.WhenSaved);
            var now = game.Host.Time.UtcNow;
            game.Container.Resolve<EventsStorageModel>().Data.Events.Add(new()
            {
                EventName = "Constellations", EventId = "stars", MaxCurrency = 10, StartDateTime = now, EndDateTime = now.AddDays(1), IgnoreSchelude = true,
            });
            foreach (var (type, id, _) in kinds)
            {
                var reward = new RewardData { RewardType = type, RewardId = id, Value = 3 };
                if (isBought) game.Container.Resolve<InAppShopRewardApplyService>().ApplyReward(reward);
                else game.Container.Resolve<RewardApplyBehaviourFactory>().InstantApplyReward(reward);
            }
            game.Host.Run(SaveUtils.WhenSaved);
        }
        using (var game = Start()) Assert.Equal(before.Select(static kind => (kind.Type, kind.Count + 3)), Count(game));

        List<(RewardType Type, int Count)> Count(StartedGame game) => kinds.ConvertAll(kind => (kind.Type, kind.Count(game.Container)));

        StartedGame Start()
        {
            var game = new StartedGame(m_folder, features: ["bots_remote_data", "weekly_tournament_remote_data"]);
            game.UntilMenu();
            game.Container.Resolve<WeeklyTournamentRemoteConfig>().RemoteData.CompletedLevelsToUnlock = 0;
            game.Container.Resolve<WeeklyTournamentProvider>().UpdateCachedSettings();
            game.Container.Resolve<WeeklyTournamentProcessor>().UpdatePopupStack();
            return game;
        }
    }

    [Fact]
    public void A_snapshot_carries_the_progress_to_another_computer()
    {
        string text;
        using (var game = new StartedGame())
        {
            game.UntilMenu();
            (game.Container.Resolve<User>().CoinsCount, game.Container.Resolve<HintStorageModel>().Data.HintCount) = (70, 9);
            text = SaveUtils.GetCurrentsDataModelsString();
        }
        using (var game = new StartedGame(m_folder))
        {
            game.UntilMenu();
            var snapshot = SaveUtils.GetSaveSnapshotFromString(text);
            snapshot.SaveStorageDataList.InsertRange(0, [null!, new() { Key = "Zarnock.Play.HintStorageModel", Data = "{}" }]);
            SaveUtils.ApplyDataModelsFromSnapshot(snapshot);
            // What is no record replaces none.
            SaveUtils.ApplyDataModelsFromSnapshot(new() { SaveStorageDataList = [new() { Key = "Zarnock.Play.HintStorageModel", Data = "null" }] });
            game.Host.Run(SaveUtils.WhenSaved);
        }
        using (var game = new StartedGame(m_folder))
        {
            game.UntilMenu();
            Assert.Equal((70, 9), (game.Container.Resolve<User>().CoinsCount, game.Container.Resolve<HintStorageModel>().Data.HintCount));
        }
    }

    [Fact]
    public void Received_progress_that_can_not_be_saved_yet_asks_the_player_and_is_not_lost()
    {
        using (var game = new StartedGame(m_folder))
        {
            game.UntilMenu();
            game.Container.Resolve<HintStorageModel>().Data.HintCount = 9;
            SafeFile.Write(ProgressTransfer.ReceivedPath, System.Text.Encoding.UTF8.GetBytes(SaveUtils.GetCurrentsDataModelsString()));
        }
        using (var game = new StartedGame(m_folder))
        {
            File.CreateSymbolicLink(Refusing, "/dev/full");
            var retry = new TaskCompletionSource();
            game.Until(() => game.Container.Resolve<IWaitersController>().AskToRetry is not null);
            game.Container.Resolve<IWaitersController>().AskToRetry = () =>
            {
                retry.TrySetResult();
                File.Delete(Refusing);
                return Task.CompletedTask;
            };
            game.UntilMenu();
            Assert.True(retry.Task.IsCompleted);
            Assert.False(File.Exists(ProgressTransfer.ReceivedPath));
        }
        using (var game = new StartedGame(m_folder))
        {
            game.UntilMenu();
            Assert.Equal(9, game.Container.Resolve<HintStorageModel>().Data.HintCount);
        }
    }

    [Fact]
    public void A_command_from_outside_that_can_not_be_saved_does_not_hold_the_start()
    {
        // Only now: the first start copies all saves, and that file has no end.
        using (var first = new StartedGame(m_folder)) first.UntilMenu();
        File.CreateSymbolicLink(Refusing, "/dev/full");
        using var game = new StartedGame(m_folder);
        OfferCommand(game);
        game.UntilMenu();
        Assert.Equal(102, game.Container.Resolve<HintStorageModel>().Data.HintCount);
    }

    [Fact]
    public void The_player_is_told_when_nothing_can_be_saved_and_asked_once_more_at_the_end()
    {
        using var game = new StartedGame(m_folder);
        game.UntilMenu();
        Assert.Null(Scene.FindFirst<ConfirmPopupPanel>());
        File.CreateSymbolicLink(Refusing, "/dev/full");
        game.Container.Resolve<HintStorageModel>().Save();
        game.Until(() => Scene.FindFirst<ConfirmPopupPanel>() is not null);
        game.Until(() => Scene.FindFirst<ConfirmPopupPanel>()!.m_message.CleanText.ToString().Contains(Folders.Persistent));
        Assert.Contains(game.Errors, error => error.StartsWith("HintStorageModel can't be saved"));

        game.Host.Close();
        game.Until(() => Scene.FindFirst<DialoguePopupPanel>() is { State: PanelState.Show });
        Assert.False(game.Host.IsQuitting);
        Scene.FindFirst<DialoguePopupPanel>()!.m_declineButton.Click();
        game.Until(() => Scene.FindFirst<DialoguePopupPanel>() is null);

        // With room again, there is nothing to ask.
        File.Delete(Refusing);
        for (var frame = 0; frame < 900; frame++) game.Host.Step();
        game.Host.Close();
        Assert.True(game.Host.IsQuitting);
    }

    /// <summary>Where the hints are written first.</summary>
    string Refusing => m_folder["MemPack/Zarnock.Play.HintStorageModel.mempak.temp"];

    static void OfferCommand(StartedGame game)
    {
        var config = game.Container.Resolve<SaveCommandConfig>();
        config.IsEnableSaveCommand = true;
        var rule = new SaveCommandRule
        {
            DataModelType = "Zarnock.Play.HintStorageModel", PropertyPath = "HintCount", Operation = SaveCommandOperation.NumericOperation, ReplacementValue = "+ 101",
        };
        config.CommandData = new() { Id = "gift", Rules = [rule] };
    }
}
