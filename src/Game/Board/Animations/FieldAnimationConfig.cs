using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Motion;

namespace Zarnock.Game.Board;

/// <summary>When and how fast a board moves.</summary>
public sealed class FieldAnimationConfig : DataAsset
{
    public FieldAnimationParameters DefaultAnimationParameters { get; set; } = new();
    public FieldAnimationParameters SolitaireAnimationParameters { get; set; } = new();

    /// <summary>The wave over all cells of a letter that is solved everywhere.</summary>
    public sealed class DecryptCellsAnimation
    {
        public float AnimationDelay { get; set; }

        /// <summary>The pause after each band of cells, over a value that grows with the bands.</summary>
        public AnimationCurve AnimationInterval { get; set; } = new(new CurveKey(0, 0));
        public float IntervalAugment { get; set; } = 0.2f;

        /// <summary>In how many bands, by their distance from the chosen cell, the cells follow each other.</summary>
        public int WaveRangeCount { get; set; } = 1;
    }

    public class EnterCellAnimation
    {
        public float StartDelay { get; set; }
        public Color TargetColor { get; set; }
        public float ColorInDuration { get; set; }
        public TweenEase ColorInEase { get; set; }
        public float ColorOutDuration { get; set; }
        public TweenEase ColorOutEase { get; set; }
    }

    /// <summary>A wrong letter takes a colour, shakes its head and fades.</summary>
    public sealed class InCorrectEnterCellAnimation : EnterCellAnimation
    {
        public int RotateCount { get; set; }

        /// <summary>In degrees.</summary>
        public float RotationAngle { get; set; }
        public float RotationDuration { get; set; }
        public TweenEase RotationEase { get; set; }
    }

    /// <summary>The wave through a solved word.</summary>
    public sealed class ResolveWordAnimation
    {
        public float AnimationDelay { get; set; }

        /// <summary>When the word's last letter is solved everywhere too.</summary>
        public float AnimationDelayWithChipper { get; set; }
        public float AnimationInterval { get; set; }

        /// <summary>Longer words take no longer than one of so many letters.</summary>
        public int MaxCharactersCountForDefaultInterval { get; set; } = 5;
        public float FinishDelay { get; set; }
    }

    public sealed class CompleteLevelAnimation
    {
        public float AnimationDelay { get; set; }
        public float ShowCompleteLevelWidgetDelay { get; set; }
        public float HideFieldDelay { get; set; }
        public float ShowResultDelay { get; set; }
    }
}

public sealed class FieldAnimationParameters
{
    public FieldAnimationConfig.DecryptCellsAnimation DecryptAnimation { get; set; } = new();
    public FieldAnimationConfig.InCorrectEnterCellAnimation InCorrectAnimation { get; set; } = new();
    public FieldAnimationConfig.ResolveWordAnimation ResolveFullWordAnimation { get; set; } = new();
    public FieldAnimationConfig.CompleteLevelAnimation LevelCompleteAnimation { get; set; } = new();
}
