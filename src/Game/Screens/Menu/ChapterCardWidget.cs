using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Screens;

/// <summary>Tells where in the campaign the player stands, and whose saying is next.</summary>
public sealed class ChapterCardWidget : UiComponent
{
    [Wired] internal Glyphora m_titleText = null!, m_speakerText = null!, m_countText = null!;
    [Wired] internal Shape m_portrait = null!;
    [Wired] internal Slider m_progressBar = null!;

    [Inject] EndlessStorageModel EndlessStorageModel { get; set; } = null!;
    [Inject] EndlessRemoteLevelsLoader EndlessRemoteLevelsLoader { get; set; } = null!;
    [Inject] LevelConfigController LevelConfigController { get; set; } = null!;

    public void ShowWidget()
    {
        var length = Math.Max(EndlessRemoteLevelsLoader.GetLevelsCountPerBundle(), 1);
        var (chapter, solved) = Math.DivRem(EndlessStorageModel.Data.CurrentLevelIndex.Value, length);
        m_titleText.SetText(Terms.Translate("win.chapter", chapter + 1));
        m_countText.SetText($"{solved}/{length}");
        m_progressBar.Value = (float)solved / length;

        var speaker = Townsperson.Find(LevelConfigController.GetCurrentLevelData(ELevelMode.Endless)?.GetCurrentLevelVariant()?.Author ?? "");
        m_speakerText.SetText(Terms.Translate($"menu.next.{speaker?.Name ?? "Stranger"}"));
        m_portrait.Sprite = speaker?.Portrait;
        m_portrait.Node.ActiveSelf = speaker is not null;
    }
}
