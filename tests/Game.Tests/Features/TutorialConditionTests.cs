using Zarnock.Game.Board;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Tests.Play;

namespace Zarnock.Game.Tests.Features;

public sealed class TutorialConditionTests(LevelHost host) : IClassFixture<LevelHost>, IDisposable
{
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
        var condition = new TutorialLevelIdCondition(id, checkFullName, ignoreLevelId);
        host.Begin("sea gull");
        Assert.Equal(holds, Holds(condition));
        host.Leave();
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
        Assert.Equal((Bombs, false), (host.Container.Resolve<BombMechanicDataModel>().Data.LevelId, Holds(other)));

        host.Leave();
        host.Begin("sea gull");
        Assert.True(Holds(other));
    }

    bool Holds(TutorialCondition condition)
    {
        host.Container.Inject(condition);
        return condition.IsConditionHandled;
    }
}
