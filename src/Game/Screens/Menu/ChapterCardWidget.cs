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
    [Wired] internal Glyphora m_titleText = null!, m_speakerText = null!;
    [Wired] internal Shape m_portrait = null!;

    [Inject] EndlessStorageModel EndlessStorageModel { get; set; } = null!;
    [Inject] EndlessRemoteLevelsLoader EndlessRemoteLevelsLoader { get; set; } = null!;
    [Inject] LevelConfigController LevelConfigController { get; set; } = null!;

    public void ShowWidget()
    {
        var length = Math.Max(EndlessRemoteLevelsLoader.GetLevelsCountPerBundle(), 1);
        m_titleText.SetText(Terms.Translate("win.chapter", EndlessStorageModel.Data.CurrentLevelIndex.Value / length + 1));

        var speaker = Townsperson.Find(LevelConfigController.GetCurrentLevelData(ELevelMode.Endless)?.GetCurrentLevelVariant()?.Author ?? "");
        m_speakerText.SetText(Terms.Translate($"menu.next.{speaker?.Name ?? "Stranger"}"));
        m_portrait.Sprite = speaker?.Portrait;
        m_portrait.Node.ActiveSelf = speaker is not null;
    }
}
