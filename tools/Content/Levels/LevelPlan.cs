using Zarnock.Game.Levels;

namespace Zarnock.Tools.Content;

/// <summary>How hard a level of the campaign should be. It rises fast at first, then slowly, and each bundle has two peaks.</summary>
sealed record LevelPlan(float Progress, float Effort, ELevelDifficulty Difficulty)
{
    const int BundleSize = 10, LastRise = 130;

    /// <summary>How much more work than its neighbours a level takes that is called hard, and what is aimed at.</summary>
    const float Hard = 1.12f, VeryHard = 1.28f, WantedHard = 1.2f, WantedVeryHard = 1.6f;

    /// <summary>Comes on top, where sayings of very different lengths are to feel alike.</summary>
    public float EffortPerLetter { get; init; }

    public LevelPlan For(Saying saying) => this with { Effort = Effort + EffortPerLetter * saying.LetterCount };

    public static LevelPlan Of(int index)
    {
        var difficulty = index < BundleSize ? ELevelDifficulty.Easy : (index % BundleSize) switch
        {
            4 => ELevelDifficulty.Hard,
            9 => ELevelDifficulty.VeryHard,
            _ => ELevelDifficulty.Easy,
        };
        var progress = Math.Min(1, index / (float)LastRise);
        var effort = 16 + 70 * MathF.Pow(progress, 0.8f);
        return new(progress, effort * difficulty switch { ELevelDifficulty.Hard => WantedHard, ELevelDifficulty.VeryHard => WantedVeryHard, _ => 1 }, difficulty);
    }

    /// <summary>What a level is called, by the work that it and those around it really take.</summary>
    public static ELevelDifficulty Measure(IReadOnlyList<float> efforts, int index)
    {
        if (index < BundleSize) return ELevelDifficulty.Easy;
        var around = efforts.Skip(index - 4).Take(9).Order().ToArray();
        return (efforts[index] / around[around.Length / 2]) switch
        {
            >= VeryHard => ELevelDifficulty.VeryHard,
            >= Hard => ELevelDifficulty.Hard,
            _ => ELevelDifficulty.Easy,
        };
    }
}
