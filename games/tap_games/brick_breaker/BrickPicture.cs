namespace Whale.TapGames.BrickBreaker;

/// <summary>A picture made of bricks.</summary>
/// <param name="Word">The Chinese word for the object in the picture. The game finds the picture by this word.</param>
/// <param name="Kinds">The kind of each brick as a digit, or a dot for a gap.</param>
/// <param name="Colors">The colour of each brick as a letter.</param>
public sealed record BrickPicture(string Word, string[] Kinds, string[] Colors)
{
    static readonly Dictionary<char, Color> Paints = new (char Letter, string Color)[]
    {
        ('R', "#FF4A5E"), ('D', "#D92B4B"), ('P', "#FF9EC0"), ('O', "#FF9A3C"), ('A', "#FFB82E"), ('Y', "#FFDC4A"), ('G', "#6FD05A"),
        ('C', "#7FE0FF"), ('B', "#4D96FF"), ('V', "#A57BFF"), ('W', "#FFFFFF"), ('L', "#F3D9B1"), ('T', "#D99A5B"), ('N', "#9A5B34"),
        ('S', "#93A7C4"), ('K', "#46527A"),
    }.ToDictionary(paint => paint.Letter, paint => Color.Hex(paint.Color));

    /// <summary>In each line, the digits on the left are kinds of bricks, and the letters on the right are their colours.</summary>
    public static readonly BrickPicture[] All =
    [
        Draw("猫", """
            ..1.....1..    ..O.....O..
            .111...111.    .OPO...OPO.
            11111.11111    OOOOO.OOOOO
            11111111111    OOKOOOOOKOO
            11111111111    OOKOOWOOKOO
            11111111111    AOOWWPWWOOA
            1.1111111.1    A.OWWWWWO.A
            ...1...1...    ...O...O...
            """),
        Draw("狗", """
            ..11....11.    ..NN....NN.
            .1111..1111    .NNNN..NNNN
            11111111111    NNTTTTTTTNN
            11111111111    NNTKTTTKTNN
            11111111111    NNTTWKWTTNN
            .111111111.    .NTWWWWWTN.
            .1.11111.1.    .N.TWPWT.N.
            .1.......1.    .N.......N.
            """),
        Draw("飞机", """
            .....11.....    .....RR.....
            ....1111....    ....WCCW....
            ..11111111..    ..BBWCCWBB..
            .1111111111.    .BBBWWWWBBB.
            111111111111    RBBBWWWWBBBR
            ..11111111..    ..BBWWWWBB..
            ...111111...    ...BWWWWB...
            ....1111....    ....RWWR....
            """),
        Draw("汽车", """
            ...11111111..    ...RRRRRRRR..
            ..1222222221.    ..RCCCRCCCCR.
            .122222222221    .RCCCCRCCCCCR
            1222222222221    RRRRRRRRRRRRR
            1222222222221    YRRRRRWRRRRRO
            .11111111111.    .DDDDDDDDDDD.
            .11......11..    .SS......SS..
            """),
        Draw("爱心", """
            .11......11.    .PP......RR.
            1111....1111    PWPR....RRRR
            11111..11111    PPRRR..RRRRR
            111111111111    PRRRRRRRRRRD
            .1111111111.    .RRRRRRRRRD.
            ..11111111..    ..RRRRRRRD..
            ...111111...    ...RRRRRD...
            ....1111....    ....RRDD....
            """),
        Draw("星星", """
            .....1.....    .....A.....
            ....121....    ....AYA....
            ...12321...    ...AYWYA...
            11112321111    AAAAYWYAAAA
            12222322221    AYYYYWYYYYA
            12333333321    AYWWWWWWWYA
            12222322221    AYYYYWYYYYA
            11112321111    AAAAYWYAAAA
            ...12321...    ...AYWYA...
            ....121....    ....AYA....
            """),
        Draw("太阳", """
            ...1...1...    ...R...R...
            ....1.1....    ....O.O....
            ..1..1..1..    ..R..O..R..
            1..22222..1    R..AAAAA..R
            .1.23332.1.    .O.AYYYA.O.
            ..1233321..    ..OAYWYAO..
            .1.23332.1.    .O.AYYYA.O.
            1..22222..1    R..AAAAA..R
            ..1..1..1..    ..R..O..R..
            ....1.1....    ....O.O....
            """),
        Draw("笑脸", """
            ..1111111..    ..AAAAAAA..
            .122222221.    .AYYYYYYYA.
            12222222221    AYYYYYYYYYA
            12212221221    AYYKYYYKYYA
            12212221221    AYYKYYYKYYA
            12222222221    AYYYYYYYYYA
            12122222121    AYRYYYYYRYA
            12211111221    AYYRRRRRYYA
            .122222221.    .AYYYYYYYA.
            ..1111111..    ..AAAAAAA..
            """),
        Draw("蘑菇", """
            ...11111...    ...RRRRR...
            ..1222221..    ..RRRRRRR..
            .121212121.    .RRWRWRWRR.
            12121212121    RRWRWRWRWRR
            12222222221    RRRRRRRRRRR
            .122222221.    .DDDDDDDDD.
            ....131....    ....LWL....
            ....131....    ....LWL....
            ...13331...    ...LWWWL...
            ..1333331..    ..GGGGGGG..
            """),
    ];

    public int Rows => Kinds.Length;
    public int Columns => Kinds[0].Length;

    /// <summary>Returns a rectangle of bricks in rainbow colours.</summary>
    public static BrickPicture Block(int columns, int rows, Func<int> kind) => new("",
        [.. Enumerable.Range(0, rows).Select(_ => string.Concat(Enumerable.Range(0, columns).Select(_ => kind())))],
        [.. Enumerable.Range(0, rows).Select(row => new string("ROYGBV"[row % 6], columns))]);

    /// <summary>Returns the kind of a brick, or 0 where there is none.</summary>
    public int KindAt(int row, int column) => Math.Max(0, Kinds[row][column] - '0');

    public Color ColorAt(int row, int column) => Paints[Colors[row][column]];

    static BrickPicture Draw(string word, string rows)
    {
        var halves = rows.Split('\n').Select(row => row.Split(' ', StringSplitOptions.RemoveEmptyEntries)).ToArray();
        return new(word, [.. halves.Select(row => row[0])], [.. halves.Select(row => row[1])]);
    }
}
