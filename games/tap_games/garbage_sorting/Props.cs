namespace Whale.TapGames.GarbageSorting;

/// <summary>Pictures of the bins, and of the rubbish that belongs in each.</summary>
static class Props
{
    /// <summary>The bins with their rubbish, in the order of <see cref="TrashType"/> and in the colours of real bins.</summary>
    public static readonly (string Name, Color Color, Art BinLook, Art[] TrashLooks)[] Kinds =
    [
        Kind("厨余垃圾", "#4DB85A", icon: "apple-core", trash: ["banana", "fish", "leafy-green", "meat-on-bone", "carrot", "watermelon"]),
        Kind("可回收物", "#3D8BF2", icon: "recycle",
            trash: ["newspaper", "canned-food", "package", "beverage-box", "bottle-with-popping-cork", "books"]),
        Kind("有害垃圾", "#F2505D", icon: "poison-bottle", trash: ["battery", "low-battery", "pill", "light-bulb", "thermometer"]),
        Kind("其他垃圾", "#7C8BA3", icon: "trash-can", trash: ["toothbrush", "sponge", "roll-of-paper", "adhesive-bandage", "amphora"]),
    ];

    /// <summary>
    /// Offset from the centre of a bin to each of its two cartoon eyes, as a fraction of the bin's size. The pupils are drawn there. They
    /// aren't part of the bin's picture, because they move.
    /// </summary>
    public static readonly Vector2[] EyeOffsets = [new(-0.14f, 0.37f), new(0.14f, 0.37f)];

    /// <param name="icon">Name of the icon on the bin.</param>
    /// <param name="trash">Names of the emojis for the rubbish that belongs in the bin.</param>
    static (string, Color, Art, Art[]) Kind(string name, string color, string icon, string[] trash)
    {
        var bin = Bin(color, Art.Icon(icon));
        var trashPictures = trash.Select(Art.Emoji).ToArray();
        return (name, Color.Hex(color), bin, trashPictures);
    }

    static Art Bin(string color, Art icon)
    {
        var body = Art.Svg(200, 200, $"""
            <rect x="40" y="180" width="34" height="18" rx="8" fill="#22385C"/>
            <rect x="126" y="180" width="34" height="18" rx="8" fill="#22385C"/>
            <path fill="{color}" stroke="#22385C" stroke-width="5" stroke-linejoin="round" d="M18 58H182L168 180Q167 188 158 188H42Q33 188 32 180Z"/>
            <path fill="#FFF" opacity="0.25" d="M28 64H48L56 182H44Q38 182 37 176Z"/>
            <ellipse cx="100" cy="58" rx="88" ry="24" fill="{color}" stroke="#22385C" stroke-width="5"/>
            <ellipse cx="100" cy="60" rx="74" ry="16" fill="#22385C"/><path fill="#FF8FA3" d="M58 68Q100 54 142 68Q100 82 58 68Z"/>
            <g stroke="#22385C" stroke-width="5"><circle cx="72" cy="26" r="19" fill="#FFF"/>
            <circle cx="128" cy="26" r="19" fill="#FFF"/></g>
            """);
        return Art.Painted(200, 200, canvas =>
        {
            body.Paint(canvas, 0, 0, 200);
            icon.Paint(canvas, 62, 92, 76);
        });
    }
}
