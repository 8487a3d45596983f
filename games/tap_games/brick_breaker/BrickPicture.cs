namespace Whale.TapGames.BrickBreaker;

/// <summary>A picture made of bricks.</summary>
/// <param name="Word">The Chinese word for the object in the picture. <see cref="dzkBrickLayout"/> finds the picture by this word.</param>
/// <param name="Kinds">The kind of each brick as a digit, or a dot for a gap. Bricks of a higher kind give more points.</param>
/// <param name="Colors">The colour of each brick as a letter.</param>
public sealed record BrickPicture(string Word, string[] Kinds, string[] Colors)
{
    static readonly Dictionary<char, Color> ColorsByLetter = new()
    {
        ['R'] = Color.Hex("#FF4A5E"),
        ['D'] = Color.Hex("#D92B4B"),
        ['P'] = Color.Hex("#FF9EC0"),
        ['O'] = Color.Hex("#FF9A3C"),
        ['A'] = Color.Hex("#FFB82E"),
        ['Y'] = Color.Hex("#FFDC4A"),
        ['G'] = Color.Hex("#6FD05A"),
        ['C'] = Color.Hex("#7FE0FF"),
        ['B'] = Color.Hex("#4D96FF"),
        ['V'] = Color.Hex("#A57BFF"),
        ['W'] = Color.Hex("#FFFFFF"),
        ['L'] = Color.Hex("#F3D9B1"),
        ['T'] = Color.Hex("#D99A5B"),
        ['N'] = Color.Hex("#9A5B34"),
        ['S'] = Color.Hex("#93A7C4"),
        ['K'] = Color.Hex("#46527A"),
    };

    /// <summary>Letters of the colours in a rainbow, from the top row to the bottom row.</summary>
    const string RainbowLetters = "ROYGBV";

    /// <summary>In each line, the digits on the left are kinds of bricks, and the letters on the right are their colours.</summary>
    public static readonly BrickPicture[] All =
    [
        Parse("猫", """
            ..1.....1..    ..O.....O..
            .111...111.    .OPO...OPO.
            11111.11111    OOOOO.OOOOO
            11111111111    OOKOOOOOKOO
            11111111111    OOKOOWOOKOO
            11111111111    AOOWWPWWOOA
            1.1111111.1    A.OWWWWWO.A
            ...1...1...    ...O...O...
            """),
        Parse("狗", """
            ..11....11.    ..NN....NN.
            .1111..1111    .NNNN..NNNN
            11111111111    NNTTTTTTTNN
            11111111111    NNTKTTTKTNN
            11111111111    NNTTWKWTTNN
            .111111111.    .NTWWWWWTN.
            .1.11111.1.    .N.TWPWT.N.
            .1.......1.    .N.......N.
            """),
        Parse("飞机", """
            .....11.....    .....RR.....
            ....1111....    ....WCCW....
            ..11111111..    ..BBWCCWBB..
            .1111111111.    .BBBWWWWBBB.
            111111111111    RBBBWWWWBBBR
            ..11111111..    ..BBWWWWBB..
            ...111111...    ...BWWWWB...
            ....1111....    ....RWWR....
            """),
        Parse("汽车", """
            ...11111111..    ...RRRRRRRR..
            ..1222222221.    ..RCCCRCCCCR.
            .122222222221    .RCCCCRCCCCCR
            1222222222221    RRRRRRRRRRRRR
            1222222222221    YRRRRRWRRRRRO
            .11111111111.    .DDDDDDDDDDD.
            .11......11..    .SS......SS..
            """),
        Parse("爱心", """
            .11......11.    .PP......RR.
            1111....1111    PWPR....RRRR
            11111..11111    PPRRR..RRRRR
            111111111111    PRRRRRRRRRRD
            .1111111111.    .RRRRRRRRRD.
            ..11111111..    ..RRRRRRRD..
            ...111111...    ...RRRRRD...
            ....1111....    ....RRDD....
            """),
        Parse("星星", """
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
        Parse("太阳", """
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
        Parse("笑脸", """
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
        Parse("蘑菇", """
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
    /// <param name="nextKind">Returns the kind of each brick. Called row by row.</param>
    public static BrickPicture Block(int columns, int rows, Func<int> nextKind)
    {
        var kinds = new string[rows];
        var colors = new string[rows];
        for (var row = 0; row < rows; row++)
        {
            var rowKinds = Enumerable.Range(0, columns).Select(_ => nextKind());
            kinds[row] = string.Concat(rowKinds);
            var colorLetter = RainbowLetters[row % RainbowLetters.Length];
            colors[row] = new string(colorLetter, columns);
        }
        return new("", kinds, colors);
    }

    /// <summary>Returns the kind of a brick, or 0 where there is none.</summary>
    public int KindAt(int row, int column)
    {
        var digit = Kinds[row][column];
        return digit == '.' ? 0 : digit - '0';
    }

    public Color ColorAt(int row, int column) => ColorsByLetter[Colors[row][column]];

    /// <param name="drawing">Lines in the format of <see cref="All"/>.</param>
    static BrickPicture Parse(string word, string drawing)
    {
        var lines = drawing.Split('\n');
        var kinds = new string[lines.Length];
        var colors = new string[lines.Length];
        for (var row = 0; row < lines.Length; row++)
        {
            var halves = lines[row].Split(' ', StringSplitOptions.RemoveEmptyEntries);
            kinds[row] = halves[0];
            colors[row] = halves[1];
        }
        return new(word, kinds, colors);
    }
}
