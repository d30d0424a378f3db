using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Game.App;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Rewards;

public enum EBoosterCategory
{
    None = -1,
    /// <summary>Belongs to one level.</summary>
    Local = 0,
    /// <summary>Holds across levels until it is removed.</summary>
    Global = 1,
}

/// <summary>One booster of the catalogue. Saves and remote settings know it by its id, the translations as "booster.ID" and "booster.ID.note".</summary>
/// <param name="icon">The name of its picture.</param>
public abstract class BaseGameBoosterConfig(string id, EGameBoosterType boosterType, string icon)
{
    public string ID => id;
    public EGameBoosterType BoosterType => boosterType;
    public abstract EBoosterCategory BoosterCategory { get; }
    public string NameKey => $"booster.{id}";
    public string DescriptionKey => $"booster.{id}.note";
    public Color BackgroundColor { get; init; } = Kit.PaleSky;
    /// <summary>What shows it arrive. Without one it is active at once.</summary>
    public Type? Panel { get; init; }
    /// <summary>How much it grants.</summary>
    public virtual int Count { get; init; } = 1;
    public virtual Sprite? Icon => Resources.Load<Sprite>(icon);

    public virtual string GetTitle() => Terms.Translate(NameKey, Count);

    public virtual string GetDescription() => Terms.Translate(DescriptionKey, Count);
}

public sealed class GlobalBoosterConfig(string id, EGameBoosterType boosterType, string icon) : BaseGameBoosterConfig(id, boosterType, icon)
{
    public override EBoosterCategory BoosterCategory => EBoosterCategory.Global;
    /// <summary>It is active as soon as it is added, and its panel is never shown.</summary>
    public bool AutoActivated { get; init; }
}

public class LevelBoosterConfig(string id, EGameBoosterType boosterType, string icon) : BaseGameBoosterConfig(id, boosterType, icon)
{
    public override EBoosterCategory BoosterCategory => EBoosterCategory.Local;
    /// <summary>False for those that have changed the level: they stay with it when whatever gave them is over.</summary>
    public bool CanRemoveFromLevel { get; init; } = true;

    /// <summary>Whether it is of any use in a level.</summary>
    public virtual bool CanActivateOnLevel(BaseLevelData levelData, ELevelMode levelMode) => true;
}
