using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Flow;

/// <summary>Names an achievement.</summary>
public class FinisherItemWidget : UiComponent
{
    [Wired] internal Glyphora m_titleText = null!, m_descriptionText = null!;
    [Wired] internal Image m_iconImage = null!;

    public Glyphora TitleText => m_titleText;
    public Glyphora DescriptionText => m_descriptionText;

    public virtual void UpdateWidget(FinisherAbstractItemConfig item)
    {
        item.SetFinisherShowed();
        m_titleText.SetText(item.Title);
        m_descriptionText.SetText(item.GetDescription());
        m_iconImage.Sprite = Resources.Load<Sprite>(item.Icon);
    }
}
