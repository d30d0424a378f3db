using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Game.Board;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Play.Hints;

/// <summary>Opens the letter of the chosen cell everywhere, in a wave that spreads from there.</summary>
public sealed class SameCiphersHintBehaviour : BoosterHintBehaviour
{
    /// <summary>A pause of nothing: the wave begins in the next frame.</summary>
    const float FirstPause = 0.0001f;

    internal float m_waveRangeCount = 6;
    /// <summary>How long each band waits for the one before, over a time that goes on by <see cref="m_intervalAugment"/>.</summary>
    internal AnimationCurve m_animationInterval = AnimationCurve.Straight(0, 0.12f, 1, 0.05f);
    internal float m_intervalAugment = 0.15f;

    Sequence? m_wave;

    public override EHintType HintType => EHintType.SameCiphersHint;

    [Inject] SaveLevelsController Saves { get; set; } = null!;

    public override void DeInitialize()
    {
        // Its cells may be back in their pool.
        m_wave?.Kill();
        base.DeInitialize();
    }

    public override bool FinishOpening()
    {
        if (m_wave is not { IsOver: false } wave) return false;
        wave.Complete();
        return FieldController.IsFieldCompleted();
    }

    /// <summary>Whoever is quick chooses among what the last wave leaves, not among what it has yet to reach.</summary>
    protected override void EnableSelectMode()
    {
        if (!FinishOpening()) base.EnableSelectMode();
    }

    protected override void SolveSelect(CellController cell)
    {
        var letter = cell.Data.SymbolData.ResultValue;
        var same = FieldController.GetCellControllers()
            .Where(other => other.Data.SymbolData.ResultValue.Equals(letter, StringComparison.InvariantCultureIgnoreCase)).ToArray();
        // The number is still needed where a lock keeps the letter hidden.
        var ignoreIndexAnimation = same.Any(static other => other.HasLockerOnCell() && !other.IsCompleted());
        if (!ignoreIndexAnimation)
            foreach (var given in same.Where(static other => other.HasLockerOnCell())) given.DecryptLetter(immediately: true, selected: false);
        var bands = GetBands(cell, [.. same.Where(static other => !other.IsLongWordCell && !other.HasLockerOnCell())]);
        if (bands.Count == 0) return;

        m_wave?.Kill();
        Saves.Promise(FieldController.LevelId, bands.SelectMany(static band => band));
        var field = FieldController;
        var wave = m_wave = new Sequence("SolveSelect").AppendPause(FirstPause);
        var t = 0f;
        foreach (var band in bands)
        {
            wave.Append(() =>
            {
                foreach (var other in band) Solve(other, isChosen: other == cell, ignoreIndexAnimation);
            });
            wave.AppendPause(m_animationInterval.Evaluate(t));
            t += m_intervalAugment;
        }
        wave.OnComplete(() =>
        {
            if (field.PrimarySelectedCell?.IsSelectable() != true) field.SelectCell(cell, withFireEvent: true, focusOnCell: true);
        });
    }

    /// <summary>From the chosen cell the player goes on at once, and is not led away by those that the wave has yet to reach.</summary>
    void Solve(CellController cell, bool isChosen, bool ignoreIndexAnimation)
    {
        var playVfx = cell.IsCellFullyVisibleOnCell();
        if (cell.IsCompleted())
        {
            cell.PlaySameCiphersCompletedAnimation(ignoreIndexAnimation, playVfx);
            return;
        }
        cell.SetResolveType(CellAnimationType.SameCiphersHint, ignoreIndexAnimation, playVfx);
        if (isChosen) FieldController.SelectCell(cell, withFireEvent: false, focusOnCell: false);
        // The wave itself takes the numbers off.
        FieldController.SetCheckCharactersRepeated(false);
        Open(cell, selectNextCell: true);
        FieldController.SetCheckCharactersRepeated(true);
    }

    /// <summary>The nearest first.</summary>
    List<CellController[]> GetBands(CellController from, CellController[] cells)
    {
        if (cells.Length < 2) return cells.Length == 0 ? [] : [cells];
        var width = cells.Max(DistanceTo) / m_waveRangeCount;
        return [.. cells.OrderBy(DistanceTo).GroupBy(cell => width > 0 ? (int)(DistanceTo(cell) / width) : 0).Select(static band => band.ToArray())];

        float DistanceTo(CellController cell)
        {
            var way = cell.Node.Position - from.Node.Position;
            return MathF.Sqrt(way.X * way.X + way.Y * way.Y);
        }
    }
}
