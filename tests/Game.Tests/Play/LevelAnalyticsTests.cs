/*
 * Plays a short level, fires some signals by hand and reads back what LevelAnalyticsController
 * collected from both for its report.
 */
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Tests.Play;

public sealed class LevelAnalyticsTests(LevelHost host) : IClassFixture<LevelHost>
{
    [Fact]
    public void The_end_of_a_level_tells_how_its_last_stage_was_played()
    {
        // The cells are a0 b1 a2 c3. The z in cell 3 comes when one letter is found, hence
        // progress 1 in the mistake; the booster comes after the second a, hence progress 2. The
        // second a adds no entry to the times of unique letters.
        host.Begin("<lock set=[1-1]></lock>abac");
        var (signals, level) = (host.Container.Signals, host.Field.LevelId);
        var notes = host.Container.ResolveAll<IAnalyticsEventParametersProvider>().OfType<LevelAnalyticsController>().Single();
        host.Type(0, "a");
        host.Type(3, "z");
        host.Type(2, "a");
        signals.Fire(new BoosterUsedSignal(level, "hint_letter", OpenLetterCount: 3));
        signals.Fire(new LetterDecryptSignal(level, "c", Timer: 120, IsUniqueLetter: true, LetterSource.Hint, host.Cells[3]));
        signals.Fire(new SubLevelCompletedSignal(level, 1, IsLastStage: true, IsDebug: false));

        var report = notes.GetEventParameters(EAnalyticsEvent.CompleteLevel, host.Field.LevelData!)!;
        Assert.Equal("""[{"position":3,"progress":1}]""", report["mistakes_info"]);
        Assert.Equal("""[{"helper_name":"hint_letter","position":-1,"progress":2}]""", report["helpers_info"]);
        Assert.Equal("""[{"letter":"a","timer":0},{"letter":"c","timer":120}]""", report["uniq_letter_time"]);
        Assert.Contains("\"CellIndex\":1", (string)report["lockers_params"]);
        Assert.Equal(("2, 0, 1", 2), (report["progress_time"], notes.GetUsedMoves(level)));
        // For the start of a level this provider has nothing to tell.
        Assert.Null(notes.GetEventParameters(EAnalyticsEvent.StartLevel, host.Field.LevelData!));

        // Finishing another stage, with nothing played since the last, replaces the collected
        // notes, so the report that follows is empty.
        signals.Fire(new SubLevelCompletedSignal(level, 0, IsLastStage: false, IsDebug: false));
        Assert.Equal(["", "[]", "[]", "[]", "[]", ""], notes.GetEventParameters(EAnalyticsEvent.FailLevel, host.Field.LevelData!)!.Values);
        host.Leave();
        Assert.Empty(host.Errors);
    }
}
