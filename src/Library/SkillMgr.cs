using System.Numerics;
using Engine;
using Game;

namespace Library;

/// <summary>Two rows for icons below the node that it is added to: skills grow to the right, debuffs to the left.</summary>
public sealed class SkillMgr : Component
{
    const float Pitch = 45;

    public IconRow SkillList { get; private set; } = null!;
    public IconRow DebuffList { get; private set; } = null!;

    protected override void OnCreate()
    {
        SkillList = new(new(nameof(SkillList), Node), Pitch);
        DebuffList = new(new(nameof(DebuffList), Node), -Pitch);
    }

    public void ClearAllIconList()
    {
        SkillList.Clear();
        DebuffList.Clear();
    }

    /// <summary>An icon takes the first free slot and keeps it; in a full row they pile up on the last.</summary>
    public sealed class IconRow(Node row, float pitch)
    {
        const int Slots = 100;

        readonly List<Node> icons = [];

        /// <summary>How many were added since it was last cleared.</summary>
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
            var place = Vector3.Zero;
            bool IsTaken() => icons.Exists(icon => icon != null && icon.LocalPosition == place);
            for (int slot = 1; slot < Slots && IsTaken(); slot++) place.X = slot * pitch;
            return place;
        }
    }
}
