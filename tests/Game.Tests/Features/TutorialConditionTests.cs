/*
 * Checks the conditions under which lessons may begin, against a real level on a shared LevelHost.
 * Each test begins a level, has Holds inject a condition from the host's container, and reads its
 * answer. The text given to Begin is also the level's id, so one string settles both what lies on
 * the field and which id the conditions see.
 */
using Zarnock.Game.App;
using Zarnock.Game.Board;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Meta;
using Zarnock.Game.Tests.Play;

namespace Zarnock.Game.Tests.Features;

public sealed class TutorialConditionTests(LevelHost host) : IClassFixture<LevelHost>, IDisposable
{
    /// <summary>
    /// The host is a class fixture and outlives the test, so only the level is left here. A test
    /// may have left it already, so Leave has to bear a call without a level.
    /// </summary>
    public void Dispose() => host.Leave();

    // A level of this host has its text for an id.
    [Theory]
    [InlineData("sea gull", true, false, true)]
    [InlineData("gull", true, false, false)]
    [InlineData("gull", false, false, true)]
    [InlineData("gull", false, true, false)]
    [InlineData("gull", true, true, true)]
    [InlineData("tern", false, true, true)]
    public void A_level_is_known_by_its_id_or_a_part_of_it_and_no_level_is_never_meant(string id, bool checkFullName, bool ignoreLevelId, bool holds)
    {
        // The last flag turns the answer around: "gull" is a part of "sea gull", so it holds
        // without the flag and fails with it, while as a full name it fails and the flag makes it
        // hold.
        var condition = new TutorialLevelIdCondition(id, checkFullName, ignoreLevelId);
        host.Begin("sea gull");
        Assert.Equal(holds, Holds(condition));
        host.Leave();
        // With no level the answer is false even for the turned conditions, where "doesn't match"
        // would otherwise count as true.
        Assert.False(Holds(condition));
    }

    [Fact]
    public void No_other_lesson_shares_a_level_with_that_about_bombs()
    {
        const string Bombs = "<bomb set=[1-4]></bomb>sea gull";
        var (hasBombs, isNew) = (new TutorialHasBombsCondition(), new TutorialNotCompletedCondition("bombs"));
        var other = new WithoutBombsTutorialOnLevel(new(new CustomTutorialNeedStartTracker(), hasBombs, isNew));
        host.Begin(Bombs);
        Assert.Equal((true, true, false), (Holds(hasBombs), Holds(isNew), Holds(other)));

        host.Container.Resolve<TutorialStorageModel>().CompleteTutorial("bombs");
        // Completing the lesson ends isNew, but the bomb data still names this level, so other
        // lessons stay out until another level begins.
        Assert.Equal((Bombs, false), (host.Container.Resolve<BombMechanicDataModel>().Data.LevelId, Holds(other)));

        host.Leave();
        host.Begin("sea gull");
        Assert.True(Holds(other));
    }

    [Fact]
    public void They_tell_levels_modes_and_players_apart()
    {
        var (get, user) = (host.Container, host.Container.Resolve<User>().Data);
        // Progress and mode are set before the level begins. In the pairs below, the first
        // condition must hold and the second must not; the sublevel condition expects one more
        // than the stored value.
        get.Resolve<TutorialStorageModel>().CompleteTutorial("learned");
        get.Resolve<LevelModeProvider>().SetCurrentLevelMode(ELevelMode.Endless);
        host.Begin("<fog p=100></fog>sea gull");
        (TutorialCondition Holds, TutorialCondition DoesNot)[] conditions =
        [
            (new LevelNumberCondition(user.CurrentLevelNumber), new LevelNumberCondition(user.CurrentLevelNumber + 1)),
            (new SubLevelNumberCondition(user.CurrentSubLevel.Value + 1), new SubLevelNumberCondition(user.CurrentSubLevel.Value)),
            (new CustomLevelIdCondition("<fog p=100></fog>sea gull"), new CustomLevelIdCondition("")),
            (new TutorialExcludingLevelModeCondition(ELevelMode.DailyTask), new TutorialExcludingLevelModeCondition(ELevelMode.DailyTask, ELevelMode.Endless)),
            (new TutorialCompletedCondition("learned"), new TutorialCompletedCondition("new")),
            (new TutorialWithSaveProgressCondition(true), new TutorialWithSaveProgressCondition(false)),
            (new TutorialHasFogCellCondition(), new TutorialHasLongWordCondition()),
            (new OtherTutorialNotRunningCondition(), new TutorialIsOldUserCondition()),
        ];
        Assert.All(conditions, pair => Assert.Equal((true, false), (Holds(pair.Holds), Holds(pair.DoesNot))));

        get.Resolve<UserStorageModel>().Data.StartGameVersion = "1.9";
        Assert.True(Holds(new TutorialIsOldUserCondition()));

        var isNew = new CanShowFogTutorialCondition();
        Assert.True(Holds(isNew));
        // The mark belongs to the level's id, and the same condition object answers differently
        // once it is set.
        get.Resolve<CellFogStorageModel>().MarkShown(host.Field.LevelId);
        Assert.False(Holds(isNew));
    }

    bool Holds(TutorialCondition condition)
    {
        // A condition made with new has no services until it is injected, so this comes before the
        // answer is read.
        host.Container.Inject(condition);
        return condition.IsConditionHandled;
    }
}
