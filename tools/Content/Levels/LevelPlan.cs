using Zarnock.Game.Levels;

namespace Zarnock.Tools.Content;

/// <summary>
/// How hard a level of the campaign should be. The first ones let a player get to know the game; then decoding begins, and gets harder until a
/// player has seen everything. From there on levels come in waves, each hardly higher than the one before. Every fifth level is a peak, with a
/// breather after it.
/// </summary>
/// <param name="Thinking">The share of the effort that goes into finding out letters which are given nowhere.</param>
/// <param name="MostHidden">The largest share of the letters that the player has to find.</param>
sealed record LevelPlan(float Progress, float Effort, ELevelDifficulty Difficulty, float Thinking, float MostHidden)
{
    const int FirstToDecode = 7, FirstPeak = 9, LastRise = 130;

    /// <summary>Twenty levels in.</summary>
    const float FirstForExperts = 0.1f;

    /// <summary>How much more work than its neighbours a level takes that is called hard, and what is aimed at.</summary>
    const float Hard = 1.2f, VeryHard = 1.32f, WantedHard = 1.36f, WantedVeryHard = 1.65f, Breather = 0.86f;

    /// <summary>The peaks of later waves are lower, and are called so all the same.</summary>
    const float LaterHard = 1.1f, LaterVeryHard = 1.25f;

    /// <summary>So many levels are a wave. Over all that come after the rise, the work grows by a tenth.</summary>
    const int Wave = 50, Later = 400;

    /// <summary>For levels that are all alike.</summary>
    public LevelPlan(float progress, float effort)
        : this(progress, effort, ELevelDifficulty.Easy, Thinking: 0.2f + 0.2f * progress, MostHidden: 0.55f + 0.3f * progress) { }

    /// <summary>Comes on top, where sayings of very different lengths are to feel alike.</summary>
    public float EffortPerLetter { get; init; }

    public LevelPlan For(Saying saying) => this with { Effort = Effort + EffortPerLetter * saying.LetterCount, EffortPerLetter = 0 };

    /// <summary>For players who find such levels hard, or easy, or who make no mistakes in those either.</summary>
    public LevelPlan For(LevelSegmentationCodeType players) => players switch
    {
        LevelSegmentationCodeType.Easy => this with { Effort = Effort * 0.76f, Thinking = Thinking * 0.75f, MostHidden = MostHidden - 0.1f },
        LevelSegmentationCodeType.Expert when Progress < FirstForExperts => For(LevelSegmentationCodeType.Hard),
        LevelSegmentationCodeType.Hard => this with { Effort = Effort * 1.22f, Thinking = Thinking * 1.2f, MostHidden = MathF.Min(MostHidden + 0.1f, 0.9f) },
        LevelSegmentationCodeType.Expert => this with { Effort = Effort * 1.5f, Thinking = Thinking * 1.4f, MostHidden = MathF.Min(MostHidden + 0.2f, 0.93f) },
        _ => this,
    };

    public static LevelPlan Of(int index)
    {
        if (index < FirstToDecode) return new(progress: 0, effort: 16 + 1.5f * index);
        if (index >= LastRise) return InWaves(index - LastRise);
        var progress = MathF.Min(1, (index - FirstToDecode) / (float)(LastRise - FirstToDecode));
        var effort = 30 + 58 * MathF.Pow(progress, 0.65f);
        return index < FirstPeak ? Level(1, 0.3f, 0.64f) : (index % 10) switch
        {
            9 when index > FirstPeak => Level(WantedVeryHard, 0.44f, 0.82f, ELevelDifficulty.VeryHard),
            4 or 9 => Level(WantedHard, 0.4f, 0.77f, ELevelDifficulty.Hard),
            0 or 5 => Level(Breather, 0.24f, 0.58f),
            _ => Level(1, 0.3f, 0.64f),
        };

        LevelPlan Level(float share, float thinking, float mostHidden, ELevelDifficulty difficulty = ELevelDifficulty.Easy) =>
            new(progress, effort * share, difficulty, thinking + 0.12f * progress, MathF.Min(mostHidden + 0.17f * progress, 0.9f));
    }

    /// <summary>These follow the length of their sayings, in which a breather is short and a peak long.</summary>
    static LevelPlan InWaves(int index)
    {
        var height = 0.92f + 0.1f * (index % Wave) / Wave + 0.1f * MathF.Min(1, index / (float)Later);
        return (index % 10) switch
        {
            9 when index % 20 == 19 => Level(1.28f, 0.42f, 0.86f, ELevelDifficulty.VeryHard),
            4 or 9 => Level(1.16f, 0.38f, 0.8f, ELevelDifficulty.Hard),
            0 or 5 => Level(0.88f, 0.26f, 0.68f),
            _ => Level(1, 0.32f, 0.75f),
        };

        LevelPlan Level(float share, float thinking, float mostHidden, ELevelDifficulty difficulty = ELevelDifficulty.Easy) =>
            new(Progress: 1, 20 * height * share, difficulty, thinking, mostHidden) { EffortPerLetter = 0.78f * height * share };
    }

    /// <summary>What a level is called: hard only if it was to be, and really takes more work than those around it.</summary>
    public static ELevelDifficulty Measure(IReadOnlyList<float> efforts, int index)
    {
        if (index < FirstPeak) return ELevelDifficulty.Easy;
        var around = efforts.Skip(index - 4).Take(9).Order().ToArray();
        var share = efforts[index] / around[around.Length / 2];
        var (hard, veryHard) = index < LastRise ? (Hard, VeryHard) : (LaterHard, LaterVeryHard);
        return Of(index).Difficulty switch
        {
            ELevelDifficulty.VeryHard when share >= veryHard => ELevelDifficulty.VeryHard,
            not ELevelDifficulty.Easy when share >= hard => ELevelDifficulty.Hard,
            _ => ELevelDifficulty.Easy,
        };
    }
}
