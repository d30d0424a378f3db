using System.Globalization;
using Zarnock.Game.Flow;
using Zarnock.Game.Play;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Tests.Screens;

public sealed class LevelScreenTests
{
    [Theory]
    [InlineData("1999.999", 1, false, "1999.9")]
    [InlineData("2.04", 1, false, "2.0")]
    [InlineData("2.04", 1, true, "2")]
    [InlineData("79228162514264", 0, false, "79228162514264")]
    public void Numbers_are_cut_and_never_rounded_up(string value, int places, bool cutsZeros, string expected) =>
        Assert.Equal(expected, NumberFormatExtensions.FormatNumber(decimal.Parse(value, CultureInfo.InvariantCulture), places, cutsZeros));

    [Theory]
    [InlineData(425.9f, "07:05")]
    [InlineData(3599, "59:59")]
    [InlineData(3600, "1:0:0")]
    [InlineData(86700, "24:5:0")]
    public void The_timer_counts_hours_beyond_a_day(float seconds, string expected) => Assert.Equal(expected, QuoteLevelTimerWidget.GetTimer(seconds));

    [Fact]
    public async Task Presentations_come_in_their_order_and_speak_for_each_other()
    {
        var shown = new List<string>();
        var container = new GamePanelActivationElementsContainer();
        var announcer = new LevelAnnouncerActivationElement { Shown = shown, ActivationOrder = 20 };
        container.RegisterElement(announcer);
        container.RegisterElement(announcer);
        container.RegisterElement(new WordCurtainPreviewActivationElement { Shown = shown, ActivationOrder = 14 });
        container.RegisterElement(new MasterMindGamePanelActivationElement { Shown = shown, ActivationOrder = 14 });
        container.RegisterElement(new CellFogPreviewActivationElement { Shown = shown, ActivationOrder = 13 });
        await container.ShowElements(Data(ELevelPreviewTrigger.StartLevel));
        Assert.Equal(["MasterMindGamePanelActivationElement", "LevelAnnouncerActivationElement"], shown);

        shown.Clear();
        container.UnRegisterElement(announcer);
        await container.ShowElements(Data(ELevelPreviewTrigger.EnterLevel));
        Assert.Empty(shown);
    }

    static GamePanelActivationData Data(ELevelPreviewTrigger trigger) => new(trigger, LevelDataProvider.CurrentData!, null!, null!);

    abstract class Presentation : IGamePanelActivationElement
    {
        public required List<string> Shown { get; init; }
        public required int ActivationOrder { get; init; }

        public bool CanShow(GamePanelActivationData data) => data.ShowTrigger == ELevelPreviewTrigger.StartLevel;

        public Task ShowElement(GamePanelActivationData data)
        {
            Shown.Add(GetType().Name);
            return Task.CompletedTask;
        }
    }

    sealed class LevelAnnouncerActivationElement : Presentation;
    sealed class WordCurtainPreviewActivationElement : Presentation;
    sealed class MasterMindGamePanelActivationElement : Presentation;
    sealed class CellFogPreviewActivationElement : Presentation;
}
