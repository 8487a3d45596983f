namespace Whale.PlacementPuzzles.HiddenObjects;

/// <summary>A kind of object that every child knows.</summary>
public sealed record ObjectKind(string Emoji, string Name)
{
    public static readonly ObjectKind[] All =
    [
        new("umbrella", "雨伞"), new("key", "钥匙"), new("scissors", "剪刀"), new("alarm-clock", "闹钟"),
        new("backpack", "书包"), new("pencil", "铅笔"), new("toothbrush", "牙刷"), new("teapot", "茶壶"),
        new("balloon", "气球"), new("soccer-ball", "足球"), new("teddy-bear", "小熊"), new("red-apple", "苹果"),
        new("banana", "香蕉"), new("carrot", "胡萝卜"), new("glasses", "眼镜"), new("socks", "袜子"),
        new("gloves", "手套"), new("ship", "轮船"), new("candle", "蜡烛"), new("bell", "铃铛"),
        new("crayon", "蜡笔"), new("pineapple", "菠萝"), new("wrapped-gift", "礼物"), new("spoon", "勺子"),
        new("chair", "椅子"), new("t-shirt", "衣服"), new("billed-cap", "帽子"), new("orange-book", "书"),
        new("lollipop", "棒棒糖"), new("mushroom", "蘑菇"), new("automobile", "小汽车"), new("kite", "风筝"),
        new("drum", "小鼓"), new("cookie", "饼干"),
    ];

    public Art Art { get; } = Art.Emoji(Emoji);
}
