/*
 * Sets Thai, Lao, Khmer and Burmese side by side in four narrow columns. Spaces stand between
 * phrases at most, so a line can't simply be broken at a space and the text engine has to find the
 * ends of words. Build makes one column for each entry of s_texts.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Gallery;

sealed class NarrowScriptsPage : UiComponent;

/// <summary>Languages that are written without spaces, in narrow columns: their lines end between words.</summary>
sealed class NarrowScriptsTemplate : Template<NarrowScriptsPage>
{
    /// <summary>
    /// With a gap of 15 the columns start at x = 20, 285, 550 and 815, and the last ends at 1065. A
    /// wider column or a fifth text would pass a screen width of 1080.
    /// </summary>
    const float Column = 250;

    static readonly string[] s_texts =
    [
        "ฉันไปตลาดกับแม่เมื่อวานนี้ เราซื้อปลาและผลไม้มากมาย แล้วนั่งเรือกลับบ้านก่อนพระอาทิตย์ตกดิน",
        "ຂ້ອຍໄປຕະຫຼາດກັບແມ່ມື້ວານນີ້ ພວກເຮົາຊື້ປາແລະໝາກໄມ້ຫຼາຍ ແລ້ວນັ່ງເຮືອກັບບ້ານກ່ອນຕາເວັນຕົກ",
        "ខ្ញុំទៅផ្សារជាមួយម្តាយកាលពីម្សិលមិញ យើងទិញត្រីនិងផ្លែឈើជាច្រើន ហើយជិះទូកត្រឡប់មកផ្ទះវិញមុនថ្ងៃលិច",
        "ကျွန်တော်မနေ့ကအမေနှင့်အတူဈေးသွားခဲ့သည်။ ငါးနှင့်သစ်သီးများစွာဝယ်ပြီး နေမဝင်မီလှေဖြင့်အိမ်ပြန်ခဲ့သည်။",
    ];

    protected override Node Build(NarrowScriptsPage page) => new("NarrowScripts", rect: UiRect.Fill())
    {
        page,
        new Shape { Color = Kit.CardColor },
        s_texts.Select((text, i) => new Node("Text", rect: UiRect.Box(Column, 1400, 20 + (Column + 15) * i, -30, Anchor.TopLeft))
        {
            // A faint tint over the whole column makes its edges visible, so a line that sticks
            // out is easy to spot.
            new Shape { Color = Kit.Ink.WithAlpha(0.06f) },
            new Node("Words", rect: UiRect.Fill())
            {
                new Glyphora { Text = text, FontSize = 42, Font = Kit.Font(FontWeight.Regular), Color = Kit.Ink },
            },
        }),
    };
}
