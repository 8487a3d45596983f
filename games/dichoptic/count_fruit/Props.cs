namespace Whale.Dichoptic.CountFruit;

/// <summary>Pictures of a tree and of two apples, a dark one and a bright one.</summary>
static class Props
{
    /// <summary>Both apples have the same outline. Only their brightness differs.</summary>
    public static readonly Art[] Apples = [Apple("#C0142E", "#FF7A8A"), Apple("#FFC4CB", "#FFF")];

    public static readonly Art Tree = Art.Svg(1240, 1060, """
        <path fill="#8A5A3B" d="M540 700H700L716 960Q730 1030 800 1052H440Q510 1030 524 960Z"/>
        <path fill="#754A2F" d="M640 700H700L716 960Q730 1030 800 1052H670Q650 900 640 700Z"/>
        <path fill="#2F8A4A" d="M190 700Q20 700 14 540Q10 430 96 380Q60 210 230 160Q300 20 470 50Q600 -40 740 42Q910 0 990 146Q1170 180 1150 370Q1236 440 1222 560Q1200 710 1040 704Q960 830 800 790Q620 860 450 792Q280 830 190 700Z"/>
        <path fill="#3BA55C" d="M210 660Q60 660 56 530Q52 440 130 396Q100 240 254 194Q320 66 478 92Q600 6 730 84Q890 44 962 178Q1124 208 1108 380Q1186 446 1174 550Q1156 670 1020 664Q940 780 796 744Q620 810 458 746Q300 780 210 660Z"/>
        """);

    static Art Apple(string skin, string light) => Art.Svg(100, 100, $"""
        <path fill="none" stroke="#5B3420" stroke-width="7" stroke-linecap="round" d="M50 30Q50 14 58 8"/>
        <path fill="{skin}" stroke="#7A1022" stroke-width="5" d="M50 28Q64 16 80 24Q98 36 92 62Q82 96 62 94Q50 90 38 94Q18 96 8 62Q2 36 20 24Q36 16 50 28Z"/>
        <path fill="none" stroke="{light}" stroke-width="8" stroke-linecap="round" d="M21 56Q18 42 28 36"/>
        <path fill="#8FD14F" stroke="#2F6B32" stroke-width="3" d="M54 20Q62 2 84 6Q78 24 54 20Z"/>
        """);
}
