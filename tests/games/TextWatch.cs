using System.Text.RegularExpressions;
using KitPages = Whale.Kit.Pages;

namespace Whale.Tests.Games;

/// <summary>Watches which texts a game shows, and collects its <see cref="TextFaults"/>.</summary>
sealed partial class TextWatch : Component
{
    /// <summary>The texts are read ten times per second, because reading them takes time.</summary>
    const int FramesPerLook = World.UpdateRate / 10;

    /// <summary>A number that was seen less often may stay the same, because it was visible for less than 30 seconds.</summary>
    const int MinLooksAtCounter = 300;

    /// <summary>Lower scores aren't compared with the screen, because 0 and 1 often only stand for a lost and a won round.</summary>
    const float MinScore = 2;

    /// <summary>The texts on the page of the round, as the scene has built them.</summary>
    Dictionary<Label, string> roundTexts = [];

    /// <summary>The texts on popups, such as the result of a round, as the scene has built them.</summary>
    Dictionary<Label, string> popupTexts = [];

    /// <summary>How often each label was seen with each of its texts.</summary>
    readonly Dictionary<Label, Dictionary<string, int>> shownTexts = [];

    readonly HashSet<int> reachedScores = [];
    readonly HashSet<int> shownScores = [];
    readonly HashSet<string> blankResults = [];

    public required Game Game { get; init; }

    /// <summary>Returns the current score. Null if the game has none.</summary>
    public required Func<float>? Score { get; init; }

    /// <summary>The faults that have been found so far.</summary>
    public TextFaults Faults
    {
        get
        {
            // Some games show a few scores in another form, such as "1.2 km".
            var isScoreHidden = shownScores.Count < reachedScores.Count / 2f;
            var missingTexts = roundTexts.Where(text => !shownTexts.ContainsKey(text.Key));
            var idleCounters = shownTexts.Keys.Where(IsIdleCounter);
            return new(
                isScoreHidden,
                [.. missingTexts.Select(text => text.Value)],
                [.. idleCounters.Select(label => shownTexts[label].Keys.Single())],
                [.. blankResults]);
        }
    }

    /// <summary>Whether a label has always shown the same number. Numbers on buttons don't count, because most never change.</summary>
    bool IsIdleCounter(Label label)
    {
        var wasRemoved = !label; // Games remove some numbers themselves, such as those on pieces.
        if (wasRemoved || label.Node.GetInParents<Button>() != null) return false;

        var texts = shownTexts[label];
        var hasChanged = texts.Count > 1;
        if (hasChanged) return false;

        var (text, looks) = texts.Single();
        var hasNumber = NumbersIn(text).Length > 0;
        if (!hasNumber) return false;

        // A popup may open only once, so its number has no chance to change. But it mustn't be the one with which the scene was built.
        if (popupTexts.TryGetValue(label, out var builtText)) return text == builtText;
        return roundTexts.ContainsKey(label) && looks >= MinLooksAtCounter;
    }

    protected override void OnCreate()
    {
        roundTexts = TextsOn(Game.gamePanel);
        var allPages = KitPages.Of(Game.gamePanel).Node.Children;
        var popups = allPages.Where(page => page.Get<Dimmer>() != null); // Only popups dim what is behind them.
        popupTexts = popups.SelectMany(TextsOn).ToDictionary();
    }

    static Dictionary<Label, string> TextsOn(Node page) => page.GetAllInChildren<Label>().ToDictionary(label => label, label => label.Text);

    protected override void OnLateUpdate()
    {
        if (Time.Frame % FramesPerLook != 0) return;
        var labels = World.FindAll<Label>();
        foreach (var label in labels)
        {
            var isBlank = string.IsNullOrWhiteSpace(label.Text);
            if (!isBlank) AddShownText(label);
            else if (!Game.IsPlaying) AddBlankResult(label);
        }
        if (Game.IsPlaying && Score != null) CompareScore(Score(), labels);
    }

    void AddShownText(Label label)
    {
        if (!shownTexts.TryGetValue(label, out var texts))
        {
            texts = [];
            shownTexts.Add(label, texts);
        }
        texts[label.Text] = texts.GetValueOrDefault(label.Text) + 1;
    }

    /// <summary>Notes an empty text between two rounds, if it is on a popup.</summary>
    void AddBlankResult(Label label)
    {
        if (label.Node.GetInParents<Dimmer>() is { } dimmer) blankResults.Add($"{dimmer.Node}");
    }

    /// <summary>Returns the whole numbers in a text. The thousands in "1,500" may be separated by a comma.</summary>
    static long[] NumbersIn(string text) => [.. Digits().Matches(text.Replace(",", "")).Select(match => long.Parse(match.Value))];

    void CompareScore(float score, List<Label> labels)
    {
        if (score < MinScore) return;
        // Some games round the score, such as a distance, and others cut off its fraction.
        var wholeScore = (int)score;
        var roundedScore = (int)MathF.Round(score);
        var shownNumbers = labels.SelectMany(label => NumbersIn(label.Text));
        var isShown = shownNumbers.Any(number => number == wholeScore || number == roundedScore);
        reachedScores.Add(wholeScore);
        if (isShown) shownScores.Add(wholeScore);
    }

    [GeneratedRegex(@"\d+")]
    private static partial Regex Digits();
}
