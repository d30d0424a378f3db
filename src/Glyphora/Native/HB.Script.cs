/*
 * Turns a UnicodeScript into the numeric script tag that HarfBuzz takes, by indexing a table that
 * is unpacked once from a string of four-letter codes.
 */
namespace Halvane;

static partial class HB
{
    /// <summary>ISO 15924 tags.</summary>
    public static class Script
    {
        /// <summary>
        /// The four letters as one big-endian number: Zyyy is 0x5A797979.
        /// </summary>
        public const uint Common = 1517910393;
        public const uint Math = 1517122664;
        public const uint Latin = 1281455214;

        /// <summary>One tag for each <see cref="UnicodeScript"/>, in its order.</summary>
        static readonly uint[] tags = Unpack(
            "ZyyyZyyyZyyyLatnGrekCyrlArmnHebrArabSyrcThaaDevaBengGuruGujrOryaTamlTeluKndaMlymSinhThaiLaooTibtMymrGeorHangEthiCherCansOgam"
            + "RunrKhmrMongHiraKanaBopoHaniYiiiItalGothDsrtTglgHanoBuhdTagbLimbTaleLinbUgarShawOsmaCprtBraiBugiCoptTaluGlagTfngSyloXpeoKhar"
            + "BaliXsuxPhnxPhagNkooSundLepcOlckVaiiSaurKaliRjngLyciCariLydiChamLanaTavtAvstEgypSamrLisuBamuJavaMteiArmiSarbPrtiPhliOrkhKthi"
            + "BatkBrahMandCakmMercMeroPlrdShrdSoraTakrAghbBassDuplElbaGranHmngKhojLinaMahjManiMendModiMrooNarbNbatPalmPaucPermPhlpSiddSind"
            + "TirhWaraAhomHluwHatrMultHungSgnwAdlmBhksMarcNewaOsgeTangGonmNshuSoyoZanbDogrGongMakaMedfRohgSogdSogoElymNandHmnpWchoChrsDiak"
            + "KitsYeziCpmnOugrTnsaTotoVithKawiNagmGaraGukhKraiOnaoSunuTodrTutgBerfSidtTayoTols");

        /// <summary>
        /// The enum's value is the index, so the codes must follow its order exactly. The first
        /// three entries are all Zyyy, and value 3 gives Latn. A value beyond the table throws.
        /// </summary>
        public static uint Of(UnicodeScript script) => tags[(int)script];

        static uint[] Unpack(string packed)
        {
            // Four characters make one tag, so a code of another length would displace the ones
            // after it.
            var unpacked = new uint[packed.Length / 4];
            for (var i = 0; i < unpacked.Length; i++)
                unpacked[i] = MakeTag(packed[4 * i], packed[4 * i + 1], packed[4 * i + 2], packed[4 * i + 3]);
            return unpacked;
        }
    }
}
