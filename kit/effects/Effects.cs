namespace Whale.Kit;

/// <summary>
/// Responses to what the player does. Floating texts, bursts, check marks and crosses are drawn on top of everything, disappear by
/// themselves, and continue while the game is paused.
/// </summary>
public static class Effects
{
    const string FloatingTextName = "Floating text";

    /// <summary>Distance by which a floating text rises, in screen points.</summary>
    const float TextRise = 160;

    /// <summary>Smallest distance between a floating text and the edge of the screen, in screen points.</summary>
    const float TextMargin = 50;

    /// <summary>
    /// Shows a short text such as "+10" that rises from an element, and returns the node of the text. The node is destroyed after the time
    /// needed to read the text, or when a panel opens.
    /// </summary>
    public static Node ShowFloatingText(this Entity entity, string text, Color? color = null)
    {
        var node = AddEffectNode(entity).Named(FloatingTextName);
        var label = node.AddElement(Banner(text, color));
        label.FontSize = 84;
        label.Eye = EyeOf(entity.ToNode());

        // Keeps the text on the screen, even after it has risen. The position (0, 0) is the centre of the screen.
        var upperRightLimit = Screen.Size / 2 - label.Size / 2 - new Vector2(TextMargin);
        var lowerLeftLimit = -upperRightLimit;
        node.LocalPosition2D = Vector2.Clamp(node.LocalPosition2D, lowerLeftLimit, upperRightLimit - new Vector2(0, TextRise));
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

    /// <summary>Shows a burst of particles at an element, by default stars in their usual colours.</summary>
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
    /// Marks a wrong choice: the element shakes, with a cross and a sound. The effect is plain, so that it doesn't look like a reward. The
    /// player can still tap the element, unless you also call <see cref="Game.CoolDown"/>.
    /// </summary>
    /// <param name="sound">Replaces the usual sound.</param>
    /// <param name="seconds">Seconds for which the cross is shown. Shorten it if the next question comes earlier.</param>
    public static void MarkWrong(this Entity entity, SoundClip? sound = null, float seconds = Verdict.UsualSeconds)
    {
        // The Verdict of a wrong choice also shakes the element.
        ShowVerdict(entity.ToNode(), isCorrect: false, sound ?? Sounds.Wrong, seconds);
    }

    /// <summary>Enlarges an element to show what the player has missed. The element keeps its new size.</summary>
    /// <param name="size">The new scale: 1 is the original size.</param>
    public static void GrowTo(this Entity entity, float size) => entity.ScaleTo(size, 0.3f).Ease(Ease.OutBack);

    /// <summary>
    /// Disables an element for a few seconds after a wrong answer, in a scene without rounds. In a game, use <see cref="Game.CoolDown"/>.
    /// </summary>
    public static void CoolDown(this Entity entity, float seconds) => Cooldown.Begin(entity.ToNode().World, seconds, entity);

    /// <summary>
    /// Shows the guide hand in this frame, outside of a round, for example on a menu. During a round, use <see cref="Game.ShowGuideHand"/>,
    /// which explains the parameters.
    /// </summary>
    public static void ShowGuideHand(
        this Entity target, HandGesture gesture = HandGesture.Repeat, Vector2 drag = default, float idleSeconds = 0)
    {
        var node = target.ToNode();
        var overlay = Widgets.Overlay(node.World);
        var hand = overlay.GetInChildren<GuideHand>();
        // A hand at another element removes itself in this frame, because its Point method is no longer called.
        if (!hand || hand.Target != node) hand = GuideHand.At(overlay, node);
        hand.Point(gesture, drag, idleSeconds);
    }

    /// <summary>Shows a check mark or a cross on a node, and plays the sound.</summary>
    static void ShowVerdict(Node node, bool isCorrect, SoundClip sound, float seconds = Verdict.UsualSeconds)
    {
        Widgets.Overlay(node.World).AddChild("Verdict").Add(new Verdict { Target = node, IsCorrect = isCorrect, Seconds = seconds });
        node.World.Sound.Play(sound);
    }

    /// <summary>Returns which eye sees an element through red and blue glasses, or <see cref="Eye.Both"/>.</summary>
    internal static Eye EyeOf(Node node)
    {
        var eyes = node.GetAllInChildren<Drawable>().Select(drawable => drawable.Eye).Distinct().ToArray();
        var drawsNothing = eyes.Length == 0;
        if (drawsNothing && node.Parent) return EyeOf(node.Parent); // Its surroundings are visible to the same eye.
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
