using System.Numerics;
using Engine;
using Game;

namespace Library;

/// <summary>Two rows of icons as children of its node: skills grow to the right, debuffs to the left.</summary>
public sealed class SkillMgr : Component
{
    const float IconSpacing = 45;

    public IconRow SkillList { get; private set; } = null!;
    public IconRow DebuffList { get; private set; } = null!;

    protected override void OnCreate()
    {
        SkillList = new(new(nameof(SkillList), Node), IconSpacing);
        DebuffList = new(new(nameof(DebuffList), Node), -IconSpacing);
    }

    public void ClearAllIconList()
    {
        SkillList.Clear();
        DebuffList.Clear();
    }

    /// <summary>
    /// A new icon takes the first free slot and keeps it. In a full row, further icons are stacked on the last slot.
    /// </summary>
    public sealed class IconRow(Node row, float spacing)
    {
        const int Slots = 100;

        readonly List<Node> icons = [];

        /// <summary>Number of icons added since the last Clear, including removed ones.</summary>
        public int RefCount { get; private set; }

        public void Add(Node icon, Vector3 scale)
        {
            icon.SetParent(row);
            icon.LocalScale = scale;
            icon.LocalPosition = FindLocation();
            icons.Add(icon);
            RefCount++;
        }

        public void Remove(string name)
        {
            if (icons.Find(icon => icon != null && icon.Name == name) is not { } found) return;
            icons.Remove(found);
            found.Destroy();
        }

        public void Clear()
        {
            row.DestroyChildren();
            icons.Clear();
            RefCount = 0;
        }

        Vector3 FindLocation()
        {
            var position = Vector3.Zero;
            bool IsTaken() => icons.Exists(icon => icon != null && icon.LocalPosition == position);
            for (int slot = 1; slot < Slots && IsTaken(); slot++) position.X = slot * spacing;
            return position;
        }
    }
}
