using System.Collections.Generic;
using System.Diagnostics.CodeAnalysis;
using System.Linq;

namespace QVEngine;

/// <summary>A language for which content can be provided. Languages can be compared by reference.</summary>
public sealed class Language
{
    private static readonly Dictionary<string, Language> s_AllLanguages =
        """
        Invariant en_US ar_AE ar_BH ar_DZ ar_EG ar_IQ ar_JO ar_KW ar_LB ar_LY ar_MA ar_OM ar_QA ar_SA ar_SD ar_SY
        ar_TN ar_YE be_BY bg_BG ca_ES cs_CZ da_DK de_AT de_CH de_DE de_LU el_GR en_AU en_CA en_GB en_IE en_NZ en_ZA
        es_BO es_AR es_CL es_CO es_CR es_DO es_EC es_ES es_GT es_HN es_MX es_NI es_PA es_PE es_PR es_PY es_SV es_UY
        es_VE et_EE fi_FI fr_BE fr_CA fr_CH fr_FR fr_LU hr_HR hu_HU is_IS it_CH it_IT iw_IL ja_JP ko_KR lt_LT lv_LV
        mk_MK nl_BE nl_NL no_NO pl_PL pt_BR pt_PT ro_RO ru_RU sh_YU sk_SK sl_SI sq_AL sr_YU sv_SE th_TH tr_TR uk_UA
        zh_CN zh_HK zh_TW zh_MO
        """.Split([' ', '\n']).ToDictionary(key => key, key => new Language(key));

    private Language(string name) => Name = name;

    /// <summary>The value for content that is the same in all languages.</summary>
    public static Language Invariant { get; } = s_AllLanguages[EngineConfig.Invariant_Language_Name];
    public static Language en_US { get; } = s_AllLanguages["en_US"];
    public static Language zh_CN { get; } = s_AllLanguages["zh_CN"];
    public static Language zh_TW { get; } = s_AllLanguages["zh_TW"];
    public static Language ja_JP { get; } = s_AllLanguages["ja_JP"];

    public string Name { get; }

    public static Language? FromString(string? name) => name == null ? null : s_AllLanguages.GetValueOrDefault(name);

    public static bool IsInvariant(Language? language) => language == Invariant;

    public static bool IsNullOrInvariant([NotNullWhen(false)] Language? language) =>
        language == null || language == Invariant;

    public override string ToString() => Name;
}
