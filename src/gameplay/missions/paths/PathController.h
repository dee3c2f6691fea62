#pragma once

#include "engine/world/Component.h"

#include <glm/vec3.hpp>

/// A grid of open and shut cells around its object, and the shortest ways on it. One in a scene; it is laid
/// when the mission has loaded, and knows nothing of what moves later. It has one height, that of its object,
/// which has to stand more than `nodeRadius` above the ground. Where nothing stands, as on water, it is open.
class PathController : public Component {
public:
    struct Node {
        bool canThrough = false;
        glm::vec3 worldPosition{0}; ///< its middle
        int gridX = 0, gridY = 0;

        // Of the last search that met it; in tenths of a cell.
        int gCost = 0, hCost = 0;
        const Node* parent = nullptr;
        int search = 0;  ///< which one that was
        int arrival = 0; ///< how many were found before it
        bool isClosed = false;
        int FCost() const { return gCost + hCost; }
    };

    static inline Ref<PathController> Instance; ///< empty in a scene without one

    // Authored.
    float gridLength = 0, gridWidth = 0; ///< metres along x and z
    float nodeRadius = 0.5f;             ///< half a cell; a ball of this size must fit into an open one
    std::vector<std::string> layerMask;  ///< names of the layers that shut cells

    void CreateGrid(); ///< anew
    bool HasGrid() const { return !nodeMap_.empty(); }

    // These need a grid. A point outside of it belongs to the nearest cell of its border.
    const Node& GetNodeByPosition(glm::vec3 point) const { return nodeMap_[IndexOf(point)]; }
    bool CheckAbleThrough(glm::vec3 point) const { return GetNodeByPosition(point).canThrough; }
    /// The middles of the cells behind the first one, and then `end` itself. Empty when there is no way, and
    /// within one cell. It may cut the corner between two shut cells.
    std::vector<glm::vec3> GetPath(glm::vec3 start, glm::vec3 end);

    static int GetDistanceNodes(const Node& a, const Node& b); ///< 10 straight, 14 across

    void OnCreated() override { Instance = this; }
    void OnFirstFrame() override;
    const FieldList& Fields() const override;

private:
    /// A cell as it was when it was put into the heap; one that got cheaper stands there twice.
    struct Open {
        int fCost, hCost, arrival;
        Node* node;
        auto operator<=>(const Open&) const = default;
    };

    std::size_t IndexOf(glm::vec3 point) const;
    std::size_t IndexOf(int x, int y) const {
        const int index = x * nodeCountY_ + y;
        return static_cast<std::size_t>(index);
    }
    bool FindPath(Node& start, const Node& end);
    void OfferNodesAdjoin(const Node& from, const Node& end);
    void Offer(Node& node, const Node* from, const Node& end);

    std::vector<Node> nodeMap_;
    int nodeCountX_ = 0, nodeCountY_ = 0;
    glm::vec3 corner_{0}; ///< with the least x and z
    std::vector<Open> openList_;
    int searches_ = 0, arrivals_ = 0;
};
