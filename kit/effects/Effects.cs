namespace Whale.Kit;

/// <summary>
/// Short visual effects that respond to the player. They are drawn on top of everything, disappear by themselves, and continue while the
/// game is paused.
/// </summary>
public static class Effects
{
    const string FloatingTextName = "Saying";

    /// <summary>Distance by which a floating text rises, in screen points.</summary>
    const float TextRise = 160;

    /// <summary>Smallest distance between a floating text and the edge of the screen, in screen points.</summary>
    const float TextMargin = 50;

    /// <summary>
    /// Shows a short text such as "+10" that rises from an element. It disappears after the time needed to read it, or when a panel opens.
    /// The returned node is then destroyed.
    /// </summary>
    public static Node ShowFloatingText(this Entity entity, string text, Color? color = null)
    {
        var node = AddEffectNode(entity).Named(FloatingTextName);
        var label = node.AddElement(Banner(text, color));
        label.FontSize = 84;
        label.Eye = EyeOf(entity.ToNode());

        // The text stays on the screen, also when it has risen.
        var highest = Screen.Size / 2 - label.Size / 2 - new Vector2(TextMargin);
        node.LocalPosition2D = Vector2.Clamp(node.LocalPosition2D, -highest, highest - new Vector2(0, TextRise));
        node.UniformScale = 0.3f;
        node.ScaleTo(1, 0.25f).Ease(Ease.OutBack).InRealTime();
        node.MoveBy(new(0, TextRise), 1).InRealTime();
        node.FadeTo(0, 0.35f).Delay(SecondsToRead(text)).InRealTime().Then(node.Destroy);
        return node;
    }

    /// <summary>Returns the seconds needed to read a text. Only letters count, because digits and symbols are read at a glance.</summary>
    internal static float SecondsToRead(string text)
    {
        const float minSeconds = 0.65f;
        const float secondsPerLetter = 0.3f;
        return MathF.Max(minSeconds, secondsPerLetter * text.Count(char.IsLetter));
    }

    internal static void RemoveFloatingTexts(World world)
    {
        foreach (var effect in Widgets.Overlay(world).Children)
        {
            if (effect.Name == FloatingTextName) effect.Destroy();
        }
    }

    /// <summary>Shows a burst of particles at an element, by default stars.</summary>
    public static void ShowBurst(this Entity entity, Color? color = null, BurstLook? look = null)
    {
        AddEffectNode(entity).Add(new Burst
        {
            Look = look ?? BurstLook.Stars,
            Color = color,
            Size = new(460),
            Eye = EyeOf(entity.ToNode()),
            DestroysNode = true,
            IsInRealTime = true,
        });
    }

    /// <summary>Marks a correct choice: the element pulses, with a check mark, stars and a sound.</summary>
    /// <param name="sound">Replaces the usual sound, for example with a <see cref="Sounds.Combo"/>.</param>
    public static void MarkCorrect(this Entity entity, SoundClip? sound = null)
    {
        entity.PunchScale();
        entity.ShowBurst();
        ShowVerdict(entity.ToNode(), isCorrect: true, sound ?? Sounds.Right);
    }

    /// <summary>
    /// Marks a wrong choice: the element shakes, with a cross and a sound. The effect is plain, so that it doesn't look like a reward.
    /// </summary>
    /// <param name="seconds">Seconds for which the cross is shown. Shorten it if the next question comes earlier.</param>
    public static void MarkWrong(this Entity entity, SoundClip? sound = null, float seconds = Verdict.UsualSeconds)
    {
        ShowVerdict(entity.ToNode(), isCorrect: false, sound ?? Sounds.Wrong, seconds);
    }

    /// <summary>Enlarges an element permanently, to show what the player has missed.</summary>
    public static void GrowTo(this Entity entity, float size) => entity.ScaleTo(size, 0.3f).Ease(Ease.OutBack);

    /// <summary>
    /// Disables an element for a few seconds after a wrong answer, in a scene without rounds. In a game, use <see cref="Game.CoolDown"/>.
    /// </summary>
    public static void CoolDown(this Entity entity, float seconds) => Cooldown.Begin(entity.ToNode().World, seconds, entity);

    /// <summary>
    /// Shows the guide hand outside of a round. During a round, use <see cref="Game.ShowGuideHand"/>, which has the same parameters.
    /// </summary>
    public static void ShowGuideHand(this Entity next, bool? isTimeToPress = null, Vector2 drag = default, float idleSeconds = 0)
    {
        var node = next.ToNode();
        var page = Widgets.Overlay(node.World);
        var hand = page.GetInChildren<GuideHand>();
        if (!hand || hand.Target != node) hand = GuideHand.At(page, node);
        hand.Point(isTimeToPress, drag, idleSeconds);
    }

    static void ShowVerdict(Node node, bool isCorrect, SoundClip sound, float seconds = Verdict.UsualSeconds)
    {
        Widgets.Overlay(node.World).AddChild("Verdict").Add(new Verdict { Target = node, IsCorrect = isCorrect, Seconds = seconds });
        node.World.Sound.Play(sound);
    }

    /// <summary>Returns which eye sees an element through red and blue glasses, or <see cref="Eye.Both"/>.</summary>
    internal static Eye EyeOf(Node node)
    {
        var eyes = node.GetAllInChildren<Drawable>().Select(drawable => drawable.Eye).Distinct().ToArray();
        if (eyes.Length == 0 && node.Parent) return EyeOf(node.Parent);
        return eyes is [var onlyEye] ? onlyEye : Eye.Both;
    }

    /// <summary>Creates a node for an effect on top of an element.</summary>
    static Node AddEffectNode(Entity entity)
    {
        var node = entity.ToNode();
        var effect = Widgets.Overlay(node.World).AddChild("Effect");
        effect.LocalPosition2D = Canvas.PositionOf(node);
        return effect;
    }
}
