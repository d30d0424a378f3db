/*
 * Puts stickers on the tagged cells and takes them off as the level is solved. The stickers in use
 * are kept in m_stickers. One that comes off in play falls first and then returns itself through
 * Remove, while DeInitialize takes back those that remain at once.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Play;

namespace Zarnock.Game.Board;

/// <summary>Covers the numbers of cells with stickers, until the cells get a letter or have no more secret.</summary>
public sealed class HiddenSymbolGenerator(NodePool<StickerController> pool) : BaseFieldMechanicGenerator
{
    readonly SpawnedViews<StickerController> m_stickers = new(pool);

    public override string GetName() => "[СТИКЕРЫ]";
    public override int Priority => 0;

    public override async Task GenerateMechanics()
    {
        var saved = m_saveLevelsController.GetSaveLevelData(m_baseFieldController.LevelId)?.OriginalText ?? [];
        // Without saved cells each tagged cell gets a sticker. With them, a cell stays bare if its
        // entry is Deactivated or missing, so stickers already taken off don't return.
        foreach (var cell in GetTaggedCells())
            if (saved.Count == 0 || saved.ElementAtOrDefault(cell.Data.Index) is { StickerStatusType: not StickerStatusType.Deactivated })
                CreateSticker().Init(cell);
        await Wait.EndOfFrame();
    }

    public StickerController CreateSticker()
    {
        var sticker = m_stickers.Spawn();
        sticker.InitGenerator(this);
        return sticker;
    }

    public void Remove(StickerController sticker) => m_stickers.Despawn(sticker);

    public override void DeInitialize()
    {
        base.DeInitialize();
        // DeInit stops a fall in progress and frees the cell, but leaves the list alone, so the
        // list can be walked here and emptied afterwards.
        foreach (var sticker in m_stickers.Views) sticker.DeInit();
        m_stickers.DespawnAll();
    }

    protected override void MechanicProcess(EndMoveData endMoveData)
    {
        // DestroySticker clears the cell's link, so the second loop no longer finds the stickers
        // removed here.
        foreach (var cell in endMoveData.CellsInvolvedInThisMove) cell.StickerController?.DestroySticker();
        foreach (var cell in m_baseFieldController.GetCellControllers())
            if (cell.StickerController is { } sticker && m_baseFieldController.CheckLetterOnFieldCompleted(cell.Data.Value) && cell.Word.IsCompleted())
                sticker.DestroySticker();
    }
}
